#pragma once
#include <cstdint>
#include <map>
#include <string>

struct TableDataBaseInfoSkillEffect;
struct TableDataSkillInfo;
struct TableDataSkillLevelUp;

// One skill of a unit at its level, with its book and runes. Chances and bonuses are in ten-thousandths.
struct Skill_Info {
  // Stays empty, with a warning, when the tables lack the skill.
  void Initialize(std::int32_t skillID, int level, int runenum = 0, int runelevel = 0);
  void SetSkillBookOption(std::int32_t _skillbookId, int _lifeTime, float _per, float _value);
  void SetRuneOption(std::int32_t _rune_id, int _level);

  std::int32_t skillID = 0;
  int skill_level = 0; // as it was given, within its grade or not
  std::string iconName;
  std::string skill_type;
  float range = 0, colliderRadius = 0;
  float coolTime = 0;
  int adddmg_per = 0; // of each hit
  int isKnock = 0, isKnockPer = 0;

  // The state attribute that a hit may apply, and the one that the book adds.
  int duration = 0;
  float durationlifetime = 0, durationvalue = 0, durationpercent = 0;
  int duration_skillbook = 0;
  int durationlifetime_skillbook = 0;
  float durationvalue_skillbook = 0, durationpercent_skillbook = 0;

  std::map<std::int32_t, float> dic_status;
  float rune_coolTime_per = 0; // a fraction
  float rune_heal_value = 0, rune_heal_dot_value = 0;
  float rune_archer_catapalt_lifetime = 0; // seconds
};

// The rows of a skill; none where the tables lack one.
const TableDataSkillInfo* SkillRow(std::int32_t skillId);
const TableDataSkillLevelUp* SkillLevelRow(std::int32_t skillId, int level);
// That of level 1, or of level 0 as monsters have it.
const TableDataSkillLevelUp* FirstSkillLevelRow(std::int32_t skillId);
const TableDataBaseInfoSkillEffect* SkillEffectRow(std::int32_t skillId, std::size_t index = 0);
// What the effect manager knows that effect by; "" without a row.
std::string SkillEffectName(std::int32_t skillId, std::size_t index = 0);
// The last of its chain of upgrades; 0 without a row.
std::int32_t SpecialFormOf(std::int32_t skillId);
// The state of the hero's machine that plays it.
std::string SkillStateName(const TableDataSkillInfo& skill);
int LastEffectIndex(const TableDataSkillInfo& skill);
// Whatever the letter case.
bool SkillIsOfType(std::int32_t skillId, std::string_view type);
// A grade has five levels: 1, 6, 11 and so on are the first.
int FirstLevelOfGrade(int grade);

// Return "" for a skill without a row.
std::string SkillName(std::int32_t skill);
std::string SkillDescription(std::int32_t skill);
