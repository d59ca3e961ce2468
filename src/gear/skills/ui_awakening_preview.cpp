/*
 * Drives the popups that compare a skill at its highest level with the skill it turns into. The
 * shared base switches the window and its touch blocker on or off, and sets the title and the two
 * icons. The active popup adds a preview of the next skill, and the passive one adds two blocks of
 * rune stats read from the level tables. In both, OpenPopup shows the window first and then lets
 * ShowSkills decide whether the rest can be filled.
 */
#include "gear/skills/ui_awakening_preview.h"

#include "engine/base/replaced.h"
#include "engine/widgets/label.h"
#include "gear/skills/ui_skill_book_info.h"
#include "gear/skills/ui_skill_upgrade_slot.h"
#include "player/account/skill_record.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

COMPONENT(UI_UpgradeActiveView);
COMPONENT(UI_UpgradePassiveViewInfo);
COMPONENT(UI_UpgradePassiveView);

void AwakeningPreview::Describe(Kind<AwakeningPreview>& kind) {
  using Self = AwakeningPreview;
  kind.Widget("Group_Popup", &Self::popupGroup);
  kind.Widget("NoTouch", &Self::noTouchBgObject);
  kind.Widget("Group_Popup/lb_skillName", &Self::skillNameLabel);
  kind.Widget("Group_Popup/Before", &Self::beforeSkill);
  kind.Widget("Group_Popup/After", &Self::afterSkill);
  kind.Operation("ClosePopup", &Self::ClosePopup);
  kind.Operation("OnClick_Confirm", &Self::OnClick_Confirm);
}

void AwakeningPreview::SetOpen(bool open) {
  popupGroup->SetActive(open);
  noTouchBgObject->SetActive(open);
}

// Both rows are looked up before any widget is touched, so a false result leaves the title and
// icons unchanged. The title uses the name of the next skill, not the present one.
bool AwakeningPreview::ShowSkills(std::int32_t id, std::int32_t nextID) {
  const auto& skills = TableManager::instance->tableDataSkillInfo;
  const auto* next = skills.GetData(nextID);
  if (!skills.GetData(id) || !next) return false;
  skillNameLabel->SetText(fmt::format("{} {}", Text("IDS_Skill_WakeUp_Title"), Text(next->name_kor)));
  beforeSkill->SetIcon(id);
  afterSkill->SetIcon(nextID);
  return true;
}

void UI_UpgradeActiveView::Describe(Kind<UI_UpgradeActiveView>& kind) {
  kind.Extends<AwakeningPreview>();
  kind.Widget("Group_Popup/Preview", &UI_UpgradeActiveView::previewPopup);
}

void UI_UpgradeActiveView::OpenPopup(std::int32_t id, std::int32_t nextID) {
  SetOpen(true);
  if (ShowSkills(id, nextID)) previewPopup->InitPriview(nextID);
}

void UI_UpgradePassiveViewInfo::Describe(Kind<UI_UpgradePassiveViewInfo>& kind) {
  using Self = UI_UpgradePassiveViewInfo;
  kind.Member("lb_beforeStatusName", &Self::before, &Line::name);
  kind.Member("lb_beforeLv", &Self::before, &Line::level);
  kind.Member("lb_beforeNum", &Self::before, &Line::number);
  kind.Member("lb_afterStatusName", &Self::after, &Line::name);
  kind.Member("lb_afterLv", &Self::after, &Line::level);
  kind.Member("lb_afterNum", &Self::after, &Line::number);
  kind.Widget("Info", &Self::infoObject);
  kind.Widget("Lock", &Self::lockObject);
}

void UI_UpgradePassiveViewInfo::InitPassiveView_Info(std::int32_t id, std::int32_t lv) {
  const auto* level = TableManager::instance->tableSkillLevelUp.GetData(id, lv);
  if (!level) return;
  ShowStat(before, level->runeID[0], lv);
  // A second rune ID of 0 or less means that this level has no second stat, so the lock takes the
  // place of the second line.
  const bool hasSecond = level->runeID[1] > 0;
  infoObject->SetActive(hasSecond);
  lockObject->SetActive(!hasSecond);
  if (hasSecond) ShowStat(after, level->runeID[1], lv);
}

void UI_UpgradePassiveViewInfo::ShowStat(const Line& line, std::int32_t rune, std::int32_t lv) {
  // The rune's row for level 1 is read whatever `lv` is. `lv` itself is only printed and tested
  // for zero.
  const auto* row = TableManager::instance->tableDataBaseRune.GetData(rune, 1);
  const auto* stat = row ? TableManager::instance->tableDataStatusID.GetData(row->statusID) : nullptr;
  if (!stat) return;
  // A stat of type "rate" is stored in hundredths: a statusValue of 250 shows as 2.5, while for
  // other types it stays 250. At level 0 the value is 0 for both.
  const float value = lv == 0 ? 0 : static_cast<float>(row->statusValue) * (stat->type == "rate" ? 0.01f : 1);
  line.name->SetText(Text(stat->name_kor));
  line.level->SetText(std::to_string(lv));
  line.number->SetText(Replaced(Text(stat->ui_notation), "[n]", ToText(value, "")));
}

void UI_UpgradePassiveView::Describe(Kind<UI_UpgradePassiveView>& kind) {
  kind.Extends<AwakeningPreview>();
  kind.Widget("Group_Popup/Org", &UI_UpgradePassiveView::originalView);
  kind.Widget("Group_Popup/Upgrade", &UI_UpgradePassiveView::upgradeView);
}

void UI_UpgradePassiveView::OpenPopup(const CSkillV& skill) {
  SetOpen(true);
  const auto& levels = TableManager::instance->tableSkillLevelUp;
  // The highest level is found in two steps. For a skill at level 3 whose row says skill_maxLv 10,
  // the row of level 10 is read next, and its upgradeID names the skill that follows.
  const auto* level = levels.GetData(skill.ID, skill.Lv);
  const auto* top = level ? levels.GetData(skill.ID, level->skill_maxLv) : nullptr;
  if (!top || !ShowSkills(skill.ID, top->upgradeID)) return;
  originalView->InitPassiveView_Info(skill.ID, top->skill_maxLv);
  // The next skill goes on counting where the old one stops. With a maximum of 10 the left block
  // shows level 10 and the right one level 11, so the level table needs a row for the new skill at
  // 11.
  upgradeView->InitPassiveView_Info(top->upgradeID, top->skill_maxLv + 1);
}
