/*
 * Draws the icon of a skill, or of a rune that belongs to a skill, with its level, its maximum
 * mark or its lock. Both InitSlot methods store the id and icon, then call ShowLevel and last
 * SetLock; this order matters because SetLock hides a level that ShowLevel has just shown. A touch
 * looks up the choice again by the stored Id.
 */
#include "gear/skills/ui_skill_upgrade_slot.h"

#include "combat/skills/skill_info.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/gear_hooks.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillUpgradeSlot);

void UI_SkillUpgradeSlot::Describe(Kind<UI_SkillUpgradeSlot>& kind) {
  using Self = UI_SkillUpgradeSlot;
  kind.Widget("img_Icon", &Self::skillIcon);
  kind.Widget("Select", &Self::selectMark);
  kind.Widget("PointView", &Self::pointViewObject);
  kind.Widget("PointView/LB_Level", &Self::levelLabel);
  kind.Widget("MaxLv", &Self::maxLvMark);
  kind.Widget("obj_Lock", &Self::lockObject);
  kind.Widget("obj_Lock/obj_Lock_Item", &Self::lockItemObject);
  kind.Widget("obj_Lock/Level", &Self::lockLevelObject);
  kind.Widget("obj_Lock/Level/lb_lock_lv", &Self::lockLevelLabel);
  kind.Widget("obj_Lock/lbl_JobStepLock", &Self::lockJobLabel);
  kind.Operation("OnClick_SkillSlot", &Self::OnClick_SkillSlot);
  kind.Operation("OnClick_RuneSlot", &Self::OnClick_RuneSlot);
}

void UI_SkillUpgradeSlot::InitSlot(const CSkillV& skill) {
  SetIcon(skill.ID);
  ShowLevel(skill.Lv, IsAtMaximum(skill));
  SetLock(skill, LockOf(skill), skill.UnlockLv);
}

void UI_SkillUpgradeSlot::InitSlot(const CSkillV& skill, const VInfo& rune) {
  Id = rune.ID;
  const auto* row = RuneRow(rune.ID, rune.Value);
  // `Value` is the rune's level. If the table lacks that level, the icon is empty and the rune
  // doesn't count as being at its maximum.
  CommonMethod::SetSprite(skillIcon, row ? row->icon_name : "");
  ShowLevel(rune.Value, row && rune.Value >= row->max_lv);
  // A rune opens no earlier than its skill. If the rune needs level 40 and the skill 25, the
  // result is 40, and the same number is both tested and shown.
  const int unlockLevel = std::max<int>(row ? row->rune_unlock_lv : 0, skill.UnlockLv);
  SetLock(skill, LockOf(skill, unlockLevel), unlockLevel);
}

// Leaves the level and lock as they are; InitSlot sets those afterwards.
void UI_SkillUpgradeSlot::SetIcon(std::int32_t skillId) {
  Id = skillId;
  const auto* row = SkillRow(skillId);
  CommonMethod::SetSprite(skillIcon, row ? row->icon_path : "");
}

void UI_SkillUpgradeSlot::SelectObject(bool isSelected) {
  SetShown(selectMark, isSelected);
}

void UI_SkillUpgradeSlot::ShowLevel(int level, bool isMaximum) {
  levelLabel->SetText(fmt::format("Lv {}", level));
  SetShown(pointViewObject, !isMaximum);
  SetShown(maxLvMark, isMaximum);
}

void UI_SkillUpgradeSlot::SetLock(const CSkillV& skill, SkillLock lock, int unlockLevel) {
  isOpenPopupGoToInventory = lock == SkillLock::Item;
  SetShown(lockObject, lock != SkillLock::None);
  // Only hides and never shows, because without a lock ShowLevel has already decided whether the
  // level or the maximum mark is visible.
  if (lock != SkillLock::None) SetShown(pointViewObject, false);
  SetShown(lockItemObject, lock == SkillLock::Item);
  SetShown(lockLevelObject, lock == SkillLock::Level);
  SetShown(lockJobLabel, lock == SkillLock::JobStep);
  lockLevelLabel->SetText(std::to_string(unlockLevel));
  lockJobLabel->SetText(JobStepText(skill));
}

void UI_SkillUpgradeSlot::OnClick_SkillSlot() {
  // The skill is chosen even if it is locked. The offer to visit the shop comes on top of that,
  // and only if an item is missing.
  UI_SkillManagement::instance->Select(UserInfo::instance().FindEquipSkill(Id));
  if (!isOpenPopupGoToInventory) return;
  OfferPlayer(Text("IDS_Message_GoTo_Store"), [] { VisitShop(); });
}

void UI_SkillUpgradeSlot::OnClick_RuneSlot() {
  UI_SkillManagement& window = *UI_SkillManagement::instance;
  // Keeps the skill that the window has already chosen and changes only the rune within it.
  window.Select(window.selectSkill, Id);
}
