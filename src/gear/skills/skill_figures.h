#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "combat/skills/skill_info.h"

struct CSkillV;
struct TableDataBaseRune;
struct TableDataSkillLevelUp;
struct VInfo;

constexpr std::int32_t damageStat = 2001;

// Return the row for the hero's skill or rune at its level, or null.
const TableDataSkillLevelUp* LevelRow(const CSkillV& skill);
const TableDataBaseRune* RuneRow(std::int32_t rune, std::int32_t level);
// Returns the share of the health that a healing skill gives back each second, in ten-thousandths.
float HealingPerSecond(const TableDataSkillLevelUp& level);
const VInfo* FindRune(const CSkillV& skill, std::int32_t rune);
// Returns the skill points that were spent on the skill and its runes.
std::int32_t PointsIn(const CSkillV& skill);
// Returns the price for resetting these points, in the currency of the row of the skill's level.
std::int32_t ResetPriceOf(const CSkillV& skill);
bool IsAtMaximum(const CSkillV& skill); // true if it also can't awaken into another skill

// The first reason why the hero can't use a skill yet. Runes have their own `unlockLevel`.
enum class SkillLock { None, JobStep, Level, Item };
SkillLock LockOf(const CSkillV& skill, int unlockLevel);
SkillLock LockOf(const CSkillV& skill);
std::string JobStepText(const CSkillV& skill); // name of the advancement that the skill needs
// Returns why the hero may not level up the skill or put it on the action pad, or an empty text. A skill that
// isn't in his class's list is always locked.
std::string WhyLocked(const CSkillV& skill, int unlockLevel);
// Return why the skill or the rune can't reach its next level, or an empty text. They ignore the price.
std::string WhyNotRise(const CSkillV& skill);
std::string WhyNotRise(const CSkillV& skill, const VInfo& rune);

// Returns the name of a group of passive skills, or of `transformGroup`, the skills that transform the hero.
std::string PassiveGroupName(std::int32_t group);
constexpr std::int32_t transformGroup = 999;
