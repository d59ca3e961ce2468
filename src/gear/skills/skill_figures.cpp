/*
 * Answers questions about a skill and its runes from the tables and the player's state: what
 * points and reset price they add up to, whether the skill is locked and why it can't rise. Where
 * a function explains an obstacle, an empty text means that nothing stands in the way. The checks
 * run in a fixed order and only the first obstacle is reported, so the order decides which message
 * the player sees.
 */
#include "gear/skills/skill_figures.h"

#include "gear/skills/ui_skill_management.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

const TableDataSkillList* ListRow(const CSkillV& skill) {
  return TableManager::instance->tableDataSkillList.GetData(skill.ID);
}

// Adds up one column over the rows of a skill and its runes.
std::int32_t Sum(const CSkillV& skill, std::int32_t TableDataSkillLevelUp::* ofSkill,
                 std::int32_t TableDataBaseRune::* ofRune) {
  // The columns come as pointers to members, so points and prices share this loop. A level row
  // with 3 and runes with 1 and 2 give 6. Without a level row the result is 0.
  const auto* level = LevelRow(skill);
  if (!level) return 0;
  std::int32_t sum = level->*ofSkill;
  for (const VInfo& rune : skill.Rune) {
    if (const auto* row = RuneRow(rune.ID, rune.Value)) sum += row->*ofRune;
  }
  return sum;
}

// Returns an error message if an active skill needs a certain level of another skill first.
std::string WhyHeldBack(const CSkillV& skill) {
  const auto* row = SkillRow(skill.ID);
  if (!row || !row->type.starts_with("active")) return "";
  // A needed skill that isn't in the active list holds nothing back. If level 5 is needed, level 4
  // gives the message and level 5 doesn't.
  const auto needed = UI_SkillManagement::instance->FindSkillInActiveList(row->needSkillIndex);
  if (!needed || needed->Lv >= row->needSkillLevel) return "";
  return Text("IDS_WhyNot_SkillOrder", SkillName(needed->ID), row->needSkillLevel);
}

} // namespace

const TableDataSkillLevelUp* LevelRow(const CSkillV& skill) {
  return SkillLevelRow(skill.ID, skill.Lv);
}

const TableDataBaseRune* RuneRow(std::int32_t rune, std::int32_t level) {
  return TableManager::instance->tableDataBaseRune.GetData(rune, level);
}

// Each healing skill gives back at least 1 % of the health. `adddmg_per` is how much the level raises this
// share.
float HealingPerSecond(const TableDataSkillLevelUp& level) {
  // An adddmg_per of 0 gives 100, and 2500 gives 125.
  return static_cast<float>(10'000 + level.adddmg_per) / 100;
}

const VInfo* FindRune(const CSkillV& skill, std::int32_t rune) {
  const auto found = std::ranges::find(skill.Rune, rune, &VInfo::ID);
  // An id of 0 finds nothing, even if an entry has it. The pointer leads into skill.Rune, so it is
  // valid only as long as that entry.
  return rune == 0 || found == skill.Rune.end() ? nullptr : &*found;
}

std::int32_t PointsIn(const CSkillV& skill) {
  return Sum(skill, &TableDataSkillLevelUp::return_skillPoint, &TableDataBaseRune::return_skillPoint);
}

std::int32_t ResetPriceOf(const CSkillV& skill) {
  return Sum(skill, &TableDataSkillLevelUp::reset_costValue, &TableDataBaseRune::reset_costValue);
}

bool IsAtMaximum(const CSkillV& skill) {
  const auto* level = LevelRow(skill);
  // Both conditions are needed: at level 10 of 10 with an upgradeID of 7, the skill isn't at its
  // maximum.
  return level && skill.Lv >= level->skill_maxLv && level->upgradeID < 1;
}

SkillLock LockOf(const CSkillV& skill, int unlockLevel) {
  const auto* row = ListRow(skill);
  if (row && UserInfo::instance().GetJobStep() < row->unlockJobStep) return SkillLock::JobStep;
  // Runes are locked at least as long as their skill.
  if (UserInfo::instance().GetLevel() < std::max<int>(unlockLevel, skill.UnlockLv)) return SkillLock::Level;
  return skill.UnlockedFormItem ? SkillLock::None : SkillLock::Item;
}

SkillLock LockOf(const CSkillV& skill) {
  return LockOf(skill, skill.UnlockLv);
}

std::string JobStepText(const CSkillV& skill) {
  const auto* row = ListRow(skill);
  const int step = row ? row->unlockJobStep : 0;
  if (step != 2 && step != 3) return "";
  return Text(step == 2 ? "IDS_Job_Step_First" : "IDS_Job_Step_Second");
}

std::string WhyLocked(const CSkillV& skill, int unlockLevel) {
  // LockOf passes over a missing row, so this case must be caught before it.
  if (!ListRow(skill)) return Text("IDS_WhyNot_OtherClass");
  switch (LockOf(skill, unlockLevel)) {
    case SkillLock::None:
      return "";
    case SkillLock::JobStep:
      return Text("IDS_WhyNot_SkillClass");
    case SkillLock::Level:
      return Text("IDS_WhyNot_Level", std::max<int>(unlockLevel, skill.UnlockLv));
    case SkillLock::Item:
      return Text("IDS_WhyNot_SkillItem");
  }
  return "";
}

std::string WhyNotRise(const CSkillV& skill) {
  if (!LevelRow(skill) || IsAtMaximum(skill)) return Text("IDS_WhyNot_Skill");
  const std::string locked = WhyLocked(skill, skill.UnlockLv);
  return locked.empty() ? WhyHeldBack(skill) : locked;
}

std::string WhyNotRise(const CSkillV& skill, const VInfo& rune) {
  const auto* row = RuneRow(rune.ID, rune.Value);
  // The higher of both unlock levels counts: with 20 for the rune and 30 for the skill, the player
  // needs level 30.
  return row && rune.Value < row->max_lv ? WhyLocked(skill, row->rune_unlock_lv) : Text("IDS_WhyNot_Skill");
}

std::string PassiveGroupName(std::int32_t group) {
  // Class 1 and group 2 give IDS_Skill_Tab_PassiveGroup_1_2.
  return Text(
      fmt::format("IDS_Skill_Tab_PassiveGroup_{}_{}", UserInfo::instance().Account().LeaderCharater, group));
}
