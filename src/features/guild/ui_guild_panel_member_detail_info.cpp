/*
 * Shows the member that UI_GuildManager holds as selected, with name, level, combat power and worn
 * equipment. The panel stores nothing of its own: both Show and the profile button read the
 * manager's selection at the moment they run.
 */
#include "engine/drawing/text_layout.h"
#include "engine/widgets/label.h"
#include "features/guild/ui_guild_manager.h"
#include "gear/hero/worn_pieces.h"
#include "protocol/hero/hero.h"
#include "ui/popups/hero_popups.h"

// A member of a guild, with his equipment.
class UI_GuildPanelMemberDetailInfo : public GuildView {
 public:
  using Self = UI_GuildPanelMemberDetailInfo;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("SpriteFrame", &Self::worn);
    kind.Widget("SpriteFrame/LabelName", &Self::nickNameLabel);
    kind.Widget("SpriteFrame/SpriteLevelCha/LabelLevel", &Self::levelLabel);
    kind.Widget("SpriteFrame/SpriteCombatpower/LabelCombatPower", &Self::combatPowerLabel);
    kind.Operation("CreateEventClickedCloseButton", &Self::CreateEventClickedCloseButton);
    kind.Operation("OnClickProfile", &Self::OnClickProfile);
  }
  void Show() override {
    // There must be a selected member, because the pointer is followed without a test. The window
    // calls Show only while this panel is visible.
    const Receive_HeroOtherHeroInfo& member = *UI_GuildManager::instance->SelectedMember();
    nickNameLabel->SetText(EscapeMarkup(member.nickname));
    // At least two digits: level 7 becomes "07." and level 45 becomes "45.".
    levelLabel->SetText(fmt::format("{:02}.", member.char_level));
    combatPowerLabel->SetText(std::to_string(member.char_battle_power));
    worn->Show(WornPieces::Of(member));
  }
  void CreateEventClickedCloseButton() {
    UI_GuildManager::instance->ClosePanel(UI_GuildManager::GuildStatus::ShowMemberInfoOpend);
  }
  // Opens the popup that shows any other player, with his figure, his records, and buttons to contact him.
  void OnClickProfile() {
    // Hands over the same stored answer that fills this panel.
    CommonMethod::CreateEventOpenPopupUserInfoDetail(*UI_GuildManager::instance->SelectedMember());
  }

 private:
  Ref<WornPieces> worn;
  Ref<Label> nickNameLabel, levelLabel, combatPowerLabel;
};

COMPONENT(UI_GuildPanelMemberDetailInfo);
