/*
 * Fills the popup in which the player compares a skill or rune with its next level and pays for
 * the upgrade. It stores no choice of its own: Show reads the selected skill, tab and rune from
 * UI_SkillManagement on each call and passes them to ShowSkill or ShowRune. Both look up the row
 * of the present level, then share ShowTexts and ShowCost. The upgrade itself is left to the
 * window, which knows the same choice.
 */
#include "gear/skills/ui_panel_upgrade_skill.h"

#include "combat/skills/skill_info.h"
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_upgrade_slot.h"
#include "gear/skills/ui_skill_upgrade_status_view.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PanelUpgradeSkill);

void UI_PanelUpgradeSkill::Describe(Kind<UI_PanelUpgradeSkill>& kind) {
  using Self = UI_PanelUpgradeSkill;
  kind.Extends<SkillPopup>();
  kind.Widget("Group_Popup/Frame/SkillSlot", &Self::skillSlot);
  kind.Widget("Group_Popup/Frame/InfoSlot", &Self::statusView);
  kind.Widget("Group_Popup/Frame/Group_Title/Label_DescSkillName", &Self::nameLabel);
  kind.Widget("Group_Popup/Frame/Group_Title/Label_DescSkill_Desc", &Self::descLabel);
  kind.Widget("Group_Popup/Frame/Btn_UpgradeSkill", &Self::openUpgradeSkillButton);
  kind.Widget("Group_Popup/Frame/Btn_UpgradeSkill/LB_needPoint", &Self::needAmountLabel);
  kind.Widget("Group_Popup/Frame/Btn_UpgradeSkill/Icon", &Self::costIcon);
  kind.Operation("OnClick_UpgradeSkill", &Self::OnClick_UpgradeSkill);
}

void UI_PanelUpgradeSkill::OpenPopup() {
  Show();
  Open(UI_POPUP_STATE::SKILL_UPGRADE_SKILL);
}

void UI_PanelUpgradeSkill::Show() {
  const UI_SkillManagement& window = *UI_SkillManagement::instance;
  // The selection may be gone by the time of a redraw. There is nothing to compare then, so the
  // popup closes.
  if (!window.selectSkill) return ClosePopup();
  const CSkillV& skill = *window.selectSkill;
  // A selected rune counts only on the rune tab. On other tabs, or when the skill doesn't have
  // that rune, the pointer is null and the skill itself is shown.
  const VInfo* rune = window.curTab == SKILLTAB::Rune ? FindRune(skill, window.selectRune) : nullptr;
  rune ? ShowRune(skill, *rune) : ShowSkill(skill);
}

void UI_PanelUpgradeSkill::ShowSkill(const CSkillV& skill) {
  const auto* row = SkillRow(skill.ID);
  const auto* level = LevelRow(skill);
  // Both rows are needed, one for the type and one for the price, so they are tested before any
  // widget changes.
  if (!row || !level) return;
  ShowTexts(SkillName(skill.ID), SkillDescription(skill.ID));
  ShowCost(level->upgrade_skillPoint_value,
           level->upgradeSkillPointType == UI_SkillManagement::CASH_SKILL_POINT_TYPE, WhyNotRise(skill));
  skillSlot->InitSlot(skill);
  // Tests just the beginning of the type, so longer types that start with "active" also get the
  // damage view. All others are treated as passive.
  if (row->type.starts_with("active")) {
    statusView->InitStatusView_ActiveDamage(skill.ID, skill.Lv);
  } else {
    statusView->InitStatusView_Passive(skill.ID, skill.Lv);
  }
}

void UI_PanelUpgradeSkill::ShowRune(const CSkillV& skill, const VInfo& rune) {
  const auto* row = RuneRow(rune.ID, rune.Value);
  if (!row) return;
  ShowTexts(Text(row->name_kor), Text(row->desc));
  // Runes are paid with skill points here, so the crystal flag is fixed to false.
  ShowCost(row->upgrade_skillPoint_value, false, WhyNotRise(skill, rune));
  skillSlot->InitSlot(skill, rune);
  statusView->InitStatusView_Rune(rune.ID, rune.Value);
}

void UI_PanelUpgradeSkill::ShowTexts(std::string_view name, std::string_view description) {
  nameLabel->SetText(name);
  descLabel->SetText(description);
}

void UI_PanelUpgradeSkill::ShowCost(std::int32_t price, bool isCrystals, const std::string& whyNot) {
  // The price is compared with the same currency that the icon shows. With a price of 3 and 2 free
  // points the comparison is false, which affects the colour of the amount.
  const std::int64_t held =
      isCrystals ? UserInfo::instance().GetCrystal() : UI_SkillManagement::instance->FreePoints();
  CommonMethod::SetSprite(costIcon, isCrystals ? "icon/goods_crystal" : "icon/goods_skillpoint");
  needAmountLabel->SetText(std::to_string(price));
  ColorAmount(*needAmountLabel, held >= price, FromRgb(233, 223, 167));
  // Only `whyNot` goes to the button; the held amount isn't part of this test. The text is
  // captured by value so that it doesn't depend on the caller's string.
  openUpgradeSkillButton->AllowUnless([whyNot] { return whyNot; });
}

void UI_PanelUpgradeSkill::OnClick_UpgradeSkill() {
  UI_SkillManagement::instance->UpgradeSkillLevel();
}
