// Small controls with which a guild chooses whom it admits, and with which the player searches for guilds.
#include "engine/widgets/label.h"
#include "features/guild/ui_guild_manager.h"
#include "player/social/guild_data.h"

using OptionType = UI_GuildManager::GuildOptionType;

// One of the ways in which a guild admits members. Used when founding or managing a guild.
class UI_GuildCheckboxGuildType : public GuildView {
 public:
  static void Describe(Kind<UI_GuildCheckboxGuildType>& kind) {
    kind.Member("apply_state", &UI_GuildCheckboxGuildType::apply_state);
    kind.Widget("SpriteClicked", &UI_GuildCheckboxGuildType::clickedSprite);
    kind.Operation("CreateEventClicked", &UI_GuildCheckboxGuildType::CreateEventClicked);
  }
  void Show() override {
    clickedSprite->SetActive(GuildData::JoinTypeToApplyState(GuildData::Form().apply_state) == apply_state);
  }
  void CreateEventClicked() { UI_GuildManager::instance->EventClickedGuildType(apply_state); }

 private:
  ApplyState apply_state{};
  Ref<SceneObject> clickedSprite;
};

COMPONENT(UI_GuildCheckboxGuildType);

// A way in which guilds admit members, as an option of a search. Several can be ticked.
class UI_GuildCheckboxGuildApproveTypeInSearchOption : public GuildView {
 public:
  using Self = UI_GuildCheckboxGuildApproveTypeInSearchOption;

  static void Describe(Kind<Self>& kind) {
    kind.Member("apply_state", &Self::apply_state);
    kind.Widget("SpriteClicked", &Self::clickedSprite);
    kind.Operation("CreateEventClicked", &Self::CreateEventClicked);
  }
  void Show() override {
    clickedSprite->SetActive(UI_GuildManager::instance->NextSearch().ApplyType.contains(apply_state));
  }
  void CreateEventClicked() { UI_GuildManager::instance->EventClickedApplyType(apply_state); }

 private:
  ApplyState apply_state{};
  Ref<SceneObject> clickedSprite;
};

COMPONENT(UI_GuildCheckboxGuildApproveTypeInSearchOption);

// A number among the options of a search, between the buttons "-" and "+". The guild window limits the
// number.
class UI_GuildOptionSelect : public GuildView {
 public:
  static void Describe(Kind<UI_GuildOptionSelect>& kind) {
    kind.Member("guild_option_type", &UI_GuildOptionSelect::guild_option_type);
    kind.Widget("LabelValue", &UI_GuildOptionSelect::label);
    kind.Operation("CreateEventMinusButtonClick", &UI_GuildOptionSelect::CreateEventMinusButtonClick);
    kind.Operation("CreateEventPlusButtonClick", &UI_GuildOptionSelect::CreateEventPlusButtonClick);
  }
  void Show() override { label->SetText(std::to_string(Value())); }
  void CreateEventMinusButtonClick() { Ask(std::max(Value() - 1, 0)); }
  void CreateEventPlusButtonClick() { Ask(Value() + 1); }

 private:
  int Value() const {
    const GuildSearchInfo& info = UI_GuildManager::instance->NextSearch();
    switch (guild_option_type) {
      case OptionType::Rank:
        return info.expRank;
      case OptionType::Level:
        return info.Level;
      case OptionType::Min:
        return info.MinMem;
      default:
        return info.MaxMem;
    }
  }
  void Ask(int wanted) const {
    UI_GuildManager::instance->EventChangeSearchOption(guild_option_type, wanted);
  }

  OptionType guild_option_type{};
  Ref<Label> label;
};

COMPONENT(UI_GuildOptionSelect);
