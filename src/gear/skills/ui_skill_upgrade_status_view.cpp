/*
 * Turns the table rows of the present and next level into two figures and shows them side by side.
 * Each InitStatusView method looks up its rows and passes the figures to Show, which chooses the
 * visible parts of the layout; Write then scales and formats each number by its stat. If the
 * present level has no usable row, the method returns early and the view keeps what it showed
 * before.
 */
#include "gear/skills/ui_skill_upgrade_status_view.h"

#include "combat/skills/skill_info.h"
#include "engine/widgets/label.h"
#include "gear/skills/skill_figures.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillUpgradeStatusView);

namespace {

// Values of the column `local_type`. They tell which column of a level holds the skill's main
// value; for other values the healing or damage is used.
enum LocalType { StatusValue = 1, StatusTime };

} // namespace

void UI_SkillUpgradeStatusView::Describe(Kind<UI_SkillUpgradeStatusView>& kind) {
  using Self = UI_SkillUpgradeStatusView;
  kind.Widget("Name", &Self::statusNameLabel);
  kind.Widget("NotMax", &Self::infoNotMaxObject);
  kind.Widget("NotMax/Before/Level", &Self::beforeLevelLabel);
  kind.Widget("NotMax/Before/Number", &Self::beforeNumLabel);
  kind.Widget("NotMax/After", &Self::infoAfterSkillObject);
  kind.Widget("NotMax/After/Level", &Self::afterLevelLabel);
  kind.Widget("NotMax/After/Number", &Self::afterNumLabel);
  kind.Widget("NotMax/OtherSkill", &Self::infoUpgradeSkillObject);
  kind.Widget("Max", &Self::infoMaxObject);
  kind.Widget("Max/Level", &Self::maxLevelLabel);
  kind.Widget("Max/Number", &Self::maxNumLabel);
}

void UI_SkillUpgradeStatusView::InitStatusView_ActiveDamage(std::int32_t id, int level) {
  const auto* skill = SkillRow(id);
  const auto* row = SkillLevelRow(id, level);
  if (!skill || !row) return;
  // Serves both levels, so that the two numbers come from the same column. `local_type` is tested
  // first, and only then does a status that heals over time replace the added damage.
  const auto figure = [skill, row](const TableDataSkillLevelUp& at, int number) -> Figure {
    if (skill->local_type == StatusValue) return {number, at.status_value, damageStat};
    if (skill->local_type == StatusTime)
      return {number, static_cast<float>(at.status_lifeTime), row->status_id};
    if (StateAttribute{at.status_id} == StateAttribute::HEAL_DOT)
      return {number, HealingPerSecond(at), damageStat};
    return {number, static_cast<float>(at.adddmg_per), damageStat};
  };
  // With a maximum of 10, level 9 is compared with 10, and level 10 has no next figure. A missing
  // row for the next level has the same effect.
  const auto* next = level < row->skill_maxLv ? SkillLevelRow(id, level + 1) : nullptr;
  const Figure after = next ? figure(*next, level + 1) : Figure();
  Show(skill->skill_upgrade_desc, figure(*row, level), next ? &after : nullptr, row->upgradeID > 0);
}

void UI_SkillUpgradeStatusView::InitStatusView_Passive(std::int32_t passiveId, int level) {
  const auto* skill = SkillRow(passiveId);
  const auto* row = SkillLevelRow(passiveId, level);
  // A passive skill has its value in a rune: the skill's level picks the row, and the first rune
  // of that row is read at rune level 1. The figure still carries the skill's level.
  const auto* rune = row ? RuneRow(row->runeID.front(), 1) : nullptr;
  if (!skill || !rune) return;
  const auto* next = level < row->skill_maxLv ? SkillLevelRow(passiveId, level + 1) : nullptr;
  const auto* nextRune = next ? RuneRow(next->runeID.front(), 1) : nullptr;
  const Figure after = nextRune ? Of(*nextRune, level + 1) : Figure();
  Show(skill->skill_upgrade_desc, Of(*rune, level), nextRune ? &after : nullptr, row->upgradeID > 0);
}

void UI_SkillUpgradeStatusView::InitStatusView_Rune(std::int32_t runeId, int runeLevel) {
  const auto* rune = RuneRow(runeId, runeLevel);
  if (!rune) return;
  // Runes need no test for the maximum here, since a missing row for the next level ends the
  // comparison.
  const auto* next = RuneRow(runeId, runeLevel + 1);
  const Figure after = next ? Of(*next, runeLevel + 1) : Figure();
  Show("IDS_Skill_RuneValue", Of(*rune, runeLevel), next ? &after : nullptr, false);
}

UI_SkillUpgradeStatusView::Figure UI_SkillUpgradeStatusView::Of(const TableDataBaseRune& rune, int level) {
  return {level, rune.statusValue, rune.statusID};
}

void UI_SkillUpgradeStatusView::Show(std::string_view name, const Figure& now, const Figure* next,
                                     bool becomesAnother) {
  statusNameLabel->SetText(Text(name));
  // A skill without a next level that turns into another one isn't at its maximum: NotMax stays
  // visible, with OtherSkill in place of After.
  const bool isMaximum = !next && !becomesAnother;
  SetShown(infoMaxObject, isMaximum);
  SetShown(infoNotMaxObject, !isMaximum);
  SetShown(infoAfterSkillObject, next != nullptr);
  SetShown(infoUpgradeSkillObject, !next);
  Write(*beforeLevelLabel, *beforeNumLabel, now);
  // At level 0 the Max part shows 0 instead of the table's value. The stat is kept because Write
  // needs it for the unit and the notation.
  Write(*maxLevelLabel, *maxNumLabel, now.level == 0 ? Figure{0, 0, now.stat} : now);
  if (next) Write(*afterLevelLabel, *afterNumLabel, *next);
}

void UI_SkillUpgradeStatusView::Write(Label& level, Label& number, const Figure& figure) {
  level.SetText(std::to_string(figure.level));
  const auto* row = TableManager::instance->tableDataStatusID.GetData(figure.stat);
  if (!row) return number.SetText("");
  // `sec_type` 1 takes precedence over the type "rate". A value of 1500 becomes 1.5 in the first
  // case and 15 in the second; otherwise it stays 1500.
  const double unit = row->sec_type == 1 ? 0.001 : row->type == "rate" ? 0.01 : 1;
  const double value = figure.value * unit;
  number.SetText(Text(row->ui_notation, static_cast<float>(value)));
}
