/*
 * Finds skill rows in the tables and fills a Skill_Info with the numbers for one skill and level.
 * The lookups return null, 0, false or empty text for an unknown skill, so callers must check rows
 * before they use them. Initialize comes first, as it sets the base values. SetSkillBookOption and
 * SetRuneOption then add their bonuses, mostly in fields of their own, and need a loaded
 * TableManager.
 */
#include "combat/skills/skill_info.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr int levelsOfGrade = 5;
constexpr auto catapultLife = static_cast<StateAttribute>(30001);

} // namespace

const TableDataSkillInfo* SkillRow(std::int32_t skillId) {
  return TableManager::instance ? TableManager::instance->tableDataSkillInfo.GetData(skillId) : nullptr;
}

const TableDataSkillLevelUp* SkillLevelRow(std::int32_t skillId, int level) {
  return TableManager::instance ? TableManager::instance->tableSkillLevelUp.GetData(skillId, level) : nullptr;
}

// Handles skills whose rows start at level 1 as well as those that only have a level 0.
const TableDataSkillLevelUp* FirstSkillLevelRow(std::int32_t skillId) {
  const auto* row = SkillLevelRow(skillId, 1);
  return row ? row : SkillLevelRow(skillId, 0);
}

const TableDataBaseInfoSkillEffect* SkillEffectRow(std::int32_t skillId, std::size_t index) {
  const auto* skill = SkillRow(skillId);
  // A 0 marks an empty slot. A skill row also proves that the TableManager exists, so the next
  // line needs no check of its own.
  if (!skill || index >= skill->prefabs.size() || skill->prefabs[index] == 0) return nullptr;
  return TableManager::instance->tableDataInfoSkillEffect.GetData(skill->prefabs[index]);
}

std::string SkillEffectName(std::int32_t skillId, std::size_t index) {
  const auto* effect = SkillEffectRow(skillId, index);
  return effect ? std::string(LastName(effect->prefab_path)) : "";
}

std::int32_t SpecialFormOf(std::int32_t skillId) {
  const auto* skill = SkillRow(skillId);
  return skill ? skill->max_skill_id : 0;
}

std::string SkillStateName(const TableDataSkillInfo& skill) {
  // Without an underscore, find returns npos and the whole name is kept. "Slash_2" becomes
  // "Slash".
  return skill.name_eng.substr(0, skill.name_eng.find('_'));
}

int LastEffectIndex(const TableDataSkillInfo& skill) {
  // Counts the used slots, so the result is an index only if they come first: {11, 12, 0} gives 1.
  // A skill with no effects gives 0 too.
  const auto effects = std::ranges::count_if(skill.prefabs, [](std::int32_t id) { return id != 0; });
  return std::max(static_cast<int>(effects) - 1, 0);
}

bool SkillIsOfType(std::int32_t skillId, std::string_view type) {
  const auto* skill = SkillRow(skillId);
  // Only the row's text is lowered, so `type` has to be passed in lower case.
  return skill && skill->type.size() == type.size() && LowerCase(skill->type) == type;
}

int FirstLevelOfGrade(int grade) {
  // Grade 1 starts at level 1, grade 2 at 6, grade 3 at 11.
  return grade > 0 ? (grade - 1) * levelsOfGrade + 1 : 1;
}

void Skill_Info::Initialize(std::int32_t id, int level, int, int) {
  const auto* skill = SkillRow(id);
  if (!skill)
    return LogMgr::LogWarning(LogEnum::Default, "[SkillInfo : Initialize] Not Found TableDataBaseSkill : {0}",
                              id);
  // A level up to 5 counts within the grade: grade 2 with level 3 gives 6 + 3 - 1 = 8. A higher
  // level is taken as absolute already. Skills without a grade use level 1.
  const int absolute = skill->skill_grade < 1  ? 1
                       : level > levelsOfGrade ? level
                                               : FirstLevelOfGrade(skill->skill_grade) + level - 1;
  const auto* row = SkillLevelRow(id, absolute);
  if (!row && absolute == 0) row = SkillLevelRow(id, 1);
  if (!row)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[SkillInfo : Initialize] Not Found TableDataSkillLevelUp : {0}", id);

  // Nothing is written before both rows are found, so a failed call leaves the earlier values as
  // they were.
  skillID = id;
  skill_level = level;
  iconName = skill->icon_path;
  skill_type = skill->type;
  range = colliderRadius = row->range;
  coolTime = row->coolTime;
  // The row holds the damage of the whole skill, so each hit gets its share: 300 over 3 hits gives
  // 100. The max covers a hit count of 0.
  adddmg_per = row->adddmg_per / std::max(row->totalHitCount, 1);
  isKnock = row->Isknock;
  isKnockPer = row->IsknockPer;
  duration = row->status_id;
  durationlifetime = static_cast<float>(row->status_lifeTime);
  durationvalue = row->status_value;
  durationpercent = static_cast<float>(row->status_per);
}

void Skill_Info::SetSkillBookOption(std::int32_t skillBookId, int lifeTime, float per, float value) {
  const auto* book = TableManager::instance->tableDataSkillSecretBook.GetData(skillBookId);
  // An unknown book clears all four values, so that nothing stays from an earlier one.
  duration_skillbook = book ? book->status_id : 0;
  durationlifetime_skillbook = book ? lifeTime : 0;
  durationvalue_skillbook = book ? value : 0;
  durationpercent_skillbook = book ? per : 0;
}

void Skill_Info::SetRuneOption(std::int32_t runeId, int level) {
  const auto* rune = TableManager::instance->tableDataBaseRune.GetData(runeId, level);
  if (!rune) return;
  const auto stat = static_cast<StateAttribute>(rune->statusID);
  const float value = rune->statusValue;
  if (stat == catapultLife) rune_archer_catapalt_lifetime = value * 0.001f;
  if (stat == StateAttribute::RUNE_COOL_TIME) rune_coolTime_per = value * perTenThousand;
  // Changes the base value itself, unlike the other runes. Initialize must have set it, and a
  // second call would multiply it again.
  if (stat == StateAttribute::RUNE_DURATION_TIME) durationlifetime *= 1 + value * perTenThousand;
  if (stat == StateAttribute::RUNE_HEAL_VALUE) rune_heal_value = value;
  if (stat == StateAttribute::RUNE_DOT_HEAL_VALUE) rune_heal_dot_value = value;
}

std::string SkillName(std::int32_t skill) {
  const auto* row = SkillRow(skill);
  return row ? Text(row->name_kor) : "";
}

std::string SkillDescription(std::int32_t skill) {
  const auto* row = SkillRow(skill);
  return row ? Text(row->desc, SkillName(row->needSkillIndex), row->needSkillLevel) : "";
}
