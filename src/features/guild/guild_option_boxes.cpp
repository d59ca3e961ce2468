// The small controls with which a guild chooses whom it admits, and with which guilds are searched for.
#include "engine/widgets/label.h"
#include "features/guild/ui_guild_manager.h"

using enum GuildEvent;
using OptionType = UI_GuildManager::GuildOptionType;

// One of the ways in which a guild admits people, for the guild that is founded or managed.
class UI_GuildCheckboxGuildType : public Component, public EventListener {
 public:
  static void Describe(Kind<UI_GuildCheckboxGuildType>& kind) {
    kind.Member("apply_state", &UI_GuildCheckboxGuildType::apply_state);
    kind.Widget("SpriteClicked", &UI_GuildCheckboxGuildType::sprite_clicked);
    kind.Operation("CreateEventClicked", &UI_GuildCheckboxGuildType::CreateEventClicked);
  }
  void OnCreate() override {
    HearGuild(Object(), {SetGuildType, ClickedCheckBoxGuildType}, {GuildState::Guild},
              [this](EventParam& event) {
                sprite_clicked->SetActive(event.param.As<ApplyState>() == apply_state);
              });
  }
  void CreateEventClicked() { RaiseGuild(ClickedCheckBoxGuildType, apply_state); }

 private:
  ApplyState apply_state{};
  Ref<SceneObject> sprite_clicked;
};

COMPONENT(UI_GuildCheckboxGuildType);

// The same for a search, which can be for several of them.
class UI_GuildCheckboxGuildApproveTypeInSearchOption : public Component, public EventListener {
 public:
  using Self = UI_GuildCheckboxGuildApproveTypeInSearchOption;

  static void Describe(Kind<Self>& kind) {
    kind.Member("apply_state", &Self::apply_state);
    kind.Widget("SpriteClicked", &Self::sprite_clicked);
    kind.Operation("CreateEventClicked", &Self::CreateEventClicked);
  }
  void OnCreate() override {
    HearGuild(Object(), {SetSearchOptionPanel}, {GuildState::Guild}, [this](EventParam& event) {
      sprite_clicked->SetActive(event.param.As<GuildSearchInfo>().ApplyType.contains(apply_state));
    });
  }
  void CreateEventClicked() { RaiseGuild(ClickedCheckBoxGuildTypeInSearchOption, apply_state); }

 private:
  ApplyState apply_state{};
  Ref<SceneObject> sprite_clicked;
};

COMPONENT(UI_GuildCheckboxGuildApproveTypeInSearchOption);

// A number that a search asks for, between "-" and "+". The window holds it to its bounds.
class UI_GuildOptionSelect : public Component, public EventListener {
 public:
  static void Describe(Kind<UI_GuildOptionSelect>& kind) {
    kind.Member("guild_option_type", &UI_GuildOptionSelect::guild_option_type);
    kind.Widget("LabelValue", &UI_GuildOptionSelect::label);
    kind.Operation("CreateEventMinusButtonClick", &UI_GuildOptionSelect::CreateEventMinusButtonClick);
    kind.Operation("CreateEventPlusButtonClick", &UI_GuildOptionSelect::CreateEventPlusButtonClick);
  }
  void OnCreate() override {
    HearGuild(Object(), {SetSearchOptionPanel}, {GuildState::Guild},
              [this](EventParam& event) { EventSetOption(event.param.As<GuildSearchInfo>()); });
  }
  void CreateEventMinusButtonClick() { Ask(std::max(value - 1, 0)); }
  void CreateEventPlusButtonClick() { Ask(value + 1); }

 private:
  void EventSetOption(const GuildSearchInfo& info) {
    switch (guild_option_type) {
      case OptionType::Rank:
        value = info.expRank;
        break;
      case OptionType::Level:
        value = info.Level;
        break;
      case OptionType::Min:
        value = info.MinMem;
        break;
      case OptionType::Max:
        value = info.MaxMem;
        break;
    }
    label->SetText(std::to_string(value));
  }
  void Ask(int wanted) const {
    auto& event = EventManager::instance().CreateEventRegister<UI_GuildManager::EventParamChangeSearchOption>(
        eEventMainKey::EMK_GUILD, ChangeSearchOption);
    event.param = guild_option_type;
    event.value = wanted;
  }

  OptionType guild_option_type{};
  int value = 0;
  Ref<Label> label;
};

COMPONENT(UI_GuildOptionSelect);
