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

// What the tables say of a skill that the hero has, at its level. None without a row.
const TableDataSkillLevelUp* LevelRow(const CSkillV& skill);
const TableDataBaseRune* RuneRow(std::int32_t rune, std::int32_t level);
const VInfo* FindRune(const CSkillV& skill, std::int32_t rune);
// The points that are bound in it and in its runes.
std::int32_t PointsIn(const CSkillV& skill);
// What giving them back costs, in the currency of its level's row.
std::int32_t ResetPriceOf(const CSkillV& skill);
bool IsAtMaximum(const CSkillV& skill); // and becomes no other skill

// What keeps a skill from the hero: the first that does. Its runes have levels of their own.
enum class SkillLock { None, JobStep, Level, Item };
SkillLock LockOf(const CSkillV& skill, int unlockLevel);
SkillLock LockOf(const CSkillV& skill);
std::string JobStepText(const CSkillV& skill); // that it needs
// Why the hero may not level it and put it on a button, as he is told; "" when he may. Never for a skill that
// no class lists.
std::string WhyLocked(const CSkillV& skill, int unlockLevel);
// The same for its next level, or that of its rune, whatever that costs.
std::string WhyNotRise(const CSkillV& skill);
std::string WhyNotRise(const CSkillV& skill, const VInfo& rune);

// Of a group of passive skills, or of those that transform.
std::string PassiveGroupName(std::int32_t group);
constexpr std::int32_t transformGroup = 999;
