#pragma once
#include <cstdint>
#include <memory>
#include <vector>

struct CSkillV;

using SharedSkill = std::shared_ptr<CSkillV>;
using SharedSkills = std::vector<SharedSkill>;

// What the skill window shows.
enum class SKILLTAB : std::int32_t { Active, Passive, Rune, Metamorphosis };
// Which skills it lists, where the player chooses that.
enum class SKILL_GROUP : std::int32_t { ALL_SKILL, ACTIVE_SKILL, PASSIVE_SKILL, METAMORPHOSIS_SKILL };
