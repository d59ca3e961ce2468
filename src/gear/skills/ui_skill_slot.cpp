/*
 * Fills one row of the skill list, either from a single active skill or from a whole group of
 * passive ones. Both ways call Show first, because it stores the skill that SetLock then reads
 * without a null check; the lock, pad mark and points follow. A touch only passes the stored skill
 * to UI_SkillManagement, and the highlight changes only through SelectObject.
 */
#include "gear/skills/ui_skill_slot.h"

#include "combat/skills/skill_info.h"
#include "core/settings/edition.h"
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "player/account/skill_record.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillSlot);

namespace {

constexpr Color chosenName = FromRgb(252, 252, 252), otherName = FromRgb(150, 150, 150);

// Marks active and passive skills in the edition KW, where one list contains both.
std::string_view PrefixSkill(std::string_view type) {
  if (!IsKwEdition()) return "";
  // The test is on the start of the type, so each type that begins with "active" gets [A]. Of the
  // rest, only passive_transform gets [M]; other types get [P].
  if (type.starts_with("active")) return "[00A0F3][A] [FFFFFFFF]";
  return type == "passive_transform" ? "[FFB4B4FF][M] [FFFFFFFF]" : "[FF00A0F3][P] [FFFFFFFF]";
}

} // namespace

void UI_SkillSlot::Describe(Kind<UI_SkillSlot>& kind) {
  using Self = UI_SkillSlot;
  kind.Widget("Icon_Group/img_Icon", &Self::skillIcon);
  kind.Widget("Label_SkillName", &Self::skillNameLabel);
  kind.Widget("UsePoint", &Self::usePoint);
  kind.Widget("UsePoint/Label_usePoint", &Self::usePointLabel);
  kind.Widget("UsePoint/icon_usePoint", &Self::usePointIcon);
  kind.Widget("Euiqp_Mark", &Self::equipMark);
  kind.Widget("Euiqp_Mark/Label_equipMark", &Self::equipNumber);
  kind.Widget("Select_Hilight", &Self::selectMark);
  kind.Widget("Dimmed", &Self::dimmed);
  kind.Widget("Group_LockLv", &Self::lockLevelObject);
  kind.Widget("Group_LockLv/lb_lockLv", &Self::lockLevelLabel);
  kind.Widget("Group_Lock_Item", &Self::lockItemObject);
  kind.Widget("Group_Lock_Job", &Self::lockJobObject);
  kind.Widget("Group_Lock_Job/lbl_LockJobStep", &Self::lockJobLabel);
  kind.Operation("OnClick", &Self::OnClick);
}

void UI_SkillSlot::InitSlot_Active(const SharedSkill& skill, int padSlot) {
  const auto* row = SkillRow(skill->ID);
  // Without a table row the icon and name stay blank, but the skill is still stored and can be
  // chosen.
  Show(skill, row ? row->icon_path : "",
       row ? fmt::format("{}{}", PrefixSkill(row->type), SkillName(skill->ID)) : "");
  SetLock(LockOf(*skill));
  SetEquipMark(padSlot);
  ShowPoints(PointsIn(*skill), false);
}

// Shows a lock only if an item is missing for the first skill. The panel beside the list shows other locks
// for each skill.
void UI_SkillSlot::InitSlot_Passive(std::int32_t group, const SharedSkills& skills) {
  // The group must contain at least one skill. The first one stands for the row: it supplies the
  // lock and the currency, and a touch chooses it.
  const SharedSkill& first = skills.front();
  const bool isTransform = group == transformGroup;
  // Group 3 gives the path ending in Skill_Passive_03, while the transform group gets no leading
  // 0.
  Show(first, fmt::format("UI/prefab/Skill_Passive/Skill_Passive_{}{}", isTransform ? "" : "0", group),
       PassiveGroupName(group));
  SetLock(first->UnlockedFormItem ? SkillLock::None : SkillLock::Item);
  // -1 hides the mark, since this row stands for a group and not for a slot of the pad.
  SetEquipMark(-1);
  std::int32_t points = 0;
  for (const SharedSkill& skill : skills) {
    // Adds up the points of the whole group. Levels of 3 and 5 points and a skill without a level
    // row give 8.
    if (const auto* level = LevelRow(*skill)) points += level->return_skillPoint;
  }
  const auto* level = LevelRow(*first);
  ShowPoints(points, level && level->upgradeSkillPointType == UI_SkillManagement::CASH_SKILL_POINT_TYPE);
}

void UI_SkillSlot::Show(const SharedSkill& skill, std::string_view icon, std::string_view name) {
  skillInfo = skill;
  CommonMethod::SetSprite(skillIcon, icon);
  skillNameLabel->SetText(name);
}

void UI_SkillSlot::ShowPoints(std::int32_t points, bool isCrystals) {
  SetShown(usePoint, !IsKwEdition());
  // For crystals only the icon is shown, without a number. The edition KW hides the parent
  // UsePoint, so none of this is visible there.
  SetShown(usePointLabel, !isCrystals);
  usePointLabel->SetText(std::to_string(points));
  CommonMethod::SetSprite(usePointIcon, isCrystals ? "icon/goods_crystal" : "icon/goods_skillpoint");
  usePointIcon->Object().SetLocalScale(Vec3(isCrystals ? 1.2f : 1));
}

void UI_SkillSlot::SelectObject(bool isSelected) {
  SetShown(selectMark, isSelected);
  skillNameLabel->color = isSelected ? chosenName : otherName;
  skillNameLabel->style.gradient = isSelected;
}

// At most one lock is visible at a time, and only a missing job step also dims the row. Both
// labels are filled for every kind of lock, as their parents decide whether they are seen.
void UI_SkillSlot::SetLock(SkillLock lock) {
  SetShown(lockLevelObject, lock == SkillLock::Level);
  SetShown(lockItemObject, lock == SkillLock::Item);
  SetShown(lockJobObject, lock == SkillLock::JobStep);
  SetShown(dimmed, lock == SkillLock::JobStep);
  lockLevelLabel->SetText(std::to_string(skillInfo->UnlockLv));
  lockJobLabel->SetText(JobStepText(*skillInfo));
}

void UI_SkillSlot::SetEquipMark(int padSlot) {
  SetShown(equipMark, padSlot >= 0);
  // Outside the edition KW the mark ends in the slot counted from 1: `padSlot` 0 shows 1. For -1
  // the text is meaningless, but the mark is hidden.
  equipNumber->SetText(IsKwEdition() ? Text("IDS_Inventory_Button_Equip")
                                     : fmt::format("{}{}", Text("IDS_Skill_Tab_1"), padSlot + 1));
}

void UI_SkillSlot::OnClick() {
  // A row that hasn't been filled yet has no skill to choose.
  if (!skillInfo) return;
  UI_SkillManagement::instance->Select(skillInfo);
}
