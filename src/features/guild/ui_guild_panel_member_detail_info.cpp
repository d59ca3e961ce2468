#include "core/common_method.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/event_listener.h"
#include "engine/widgets/label.h"
#include "features/guild/guild_window.h"
#include "features/hero/worn_pieces.h"
#include "protocol/hero/hero.h"

using enum GuildEvent;

// A member of a guild, with what he wears.
class UI_GuildPanelMemberDetailInfo : public Component, public EventListener {
 public:
  using Self = UI_GuildPanelMemberDetailInfo;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteFrame", &Self::worn);
    kind.Widget("SpriteFrame/LabelName", &Self::label_nick_name);
    kind.Widget("SpriteFrame/SpriteLevelCha/LabelLevel", &Self::label_level);
    kind.Widget("SpriteFrame/SpriteCombatpower/LabelCombatPower", &Self::label_combatpower);
    kind.Operation("CreateEventClickedCloseButton", &Self::CreateEventClickedCloseButton);
    kind.Operation("OnClickProfile", &Self::OnClickProfile);
  }
  void OnCreate() override {
    HearGuild(Object(), {SetMemberDetailInfoPanel}, {GuildState::Guild},
              [this](EventParam& event) { SetPanel(GuildAnswer<Receive_HeroOtherHeroInfo>(event)); });
  }
  void CreateEventClickedCloseButton() { RaiseGuild(ClickedMemberInfoCloseButton); }
  // The window that any player has: his figure and records, and the ways to get to know him.
  void OnClickProfile() { CommonMethod::CreateEventOpenPopupUserInfoDetail(*member); }

 private:
  void SetPanel(std::shared_ptr<const Receive_HeroOtherHeroInfo> hero) {
    member = std::move(hero);
    label_nick_name->SetText(AsTyped(member->nickname));
    label_level->SetText(fmt::format("{:02}.", member->char_level));
    label_combatpower->SetText(std::to_string(member->char_battle_power));
    worn->Show(WornPieces::Of(*member));
  }

  std::shared_ptr<const Receive_HeroOtherHeroInfo> member;
  Ref<WornPieces> worn;
  Ref<Label> label_nick_name, label_level, label_combatpower;
};

COMPONENT(UI_GuildPanelMemberDetailInfo);
