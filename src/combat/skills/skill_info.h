#pragma once
#include <cstdint>
#include <map>
#include <string>

struct TableDataBaseInfoSkillEffect;
struct TableDataSkillInfo;
struct TableDataSkillLevelUp;

// One skill of a unit at a certain level, with its book and runes. Chances and bonuses are
// in ten-thousandths.
struct Skill_Info {
  // If the tables lack the skill, logs a warning and leaves the record empty.
  void Initialize(std::int32_t skillID, int level, int /*runenum*/ = 0, int /*runelevel*/ = 0);
  void SetSkillBookOption(std::int32_t skillBookId, int lifeTime, float per, float value);
  void SetRuneOption(std::int32_t runeId, int level);

  std::int32_t skillID = 0;
  // The value passed to Initialize: a level within the skill's grade, or one that counts all grades.
  int skill_level = 0;
  std::string iconName;
  std::string skill_type;
  float range = 0, colliderRadius = 0;
  float coolTime = 0;
  int adddmg_per = 0; // additional damage of each hit
  int isKnock = 0, isKnockPer = 0;

  // State attribute that a hit may cause, such as a stun: its id (`duration`), time, value and chance. Then
  // the same for the one that the skill book adds.
  int duration = 0;
  float durationlifetime = 0, durationvalue = 0, durationpercent = 0;
  int duration_skillbook = 0;
  int durationlifetime_skillbook = 0;
  float durationvalue_skillbook = 0, durationpercent_skillbook = 0;

  std::map<std::int32_t, float> dic_status;
  float rune_coolTime_per = 0; // fraction of the cool-time that a rune saves
  float rune_heal_value = 0, rune_heal_dot_value = 0;
  float rune_archer_catapalt_lifetime = 0; // seconds
};

// SkillRow and SkillLevelRow return null if the tables lack the skill.
const TableDataSkillInfo* SkillRow(std::int32_t skillId);
const TableDataSkillLevelUp* SkillLevelRow(std::int32_t skillId, int level);
// Returns the row of level 1, or the row of level 0, which monsters have.
const TableDataSkillLevelUp* FirstSkillLevelRow(std::int32_t skillId);
const TableDataBaseInfoSkillEffect* SkillEffectRow(std::int32_t skillId, std::size_t index = 0);
// Returns the name of the skill's effect in the effect manager, or "" if there is no row.
std::string SkillEffectName(std::int32_t skillId, std::size_t index = 0);
// Returns the last skill in this skill's chain of upgrades, or 0 if there is no row.
std::int32_t SpecialFormOf(std::int32_t skillId);
// Returns the name of the skill's state in the hero's animations.
std::string SkillStateName(const TableDataSkillInfo& skill);
int LastEffectIndex(const TableDataSkillInfo& skill);
// Ignores the letter case of the type in the table. `type` must be in lower case.
bool SkillIsOfType(std::int32_t skillId, std::string_view type);
// Returns the first level of a grade. A grade has five levels: 1, 6, 11 and so on are the first ones.
int FirstLevelOfGrade(int grade);

// Return "" if the skill has no row.
std::string SkillName(std::int32_t skill);
std::string SkillDescription(std::int32_t skill);
