#pragma once
#include <cstdint>
#include <memory>
#include <vector>

struct CSkillV;

using SharedSkill = std::shared_ptr<CSkillV>;
using SharedSkills = std::vector<SharedSkill>;

// Tabs of the skill window.
enum class SKILLTAB : std::int32_t { Active, Passive, Rune, Metamorphosis };
// Filter for the list of skills. Only the edition KW lets the player choose it.
enum class SKILL_GROUP : std::int32_t { ALL_SKILL, ACTIVE_SKILL, PASSIVE_SKILL, METAMORPHOSIS_SKILL };
