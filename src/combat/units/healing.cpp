/*
 * Looks up whether a skill's first level applies a healing attribute, and compares a unit's health
 * with its maximum.
 */
#include "combat/units/healing.h"

#include "combat/skills/skill_info.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"

bool OnlyHeals(std::int32_t skillID) {
  const auto* row = FirstSkillLevelRow(skillID);
  const StateAttribute applied{row ? row->status_id : 0};
  return applied == StateAttribute::HEAL || applied == StateAttribute::HEAL_DOT;
}

bool NeedsHealing(float health, float maxHealth) {
  constexpr float hurtBelow = 0.8f;
  // A dead unit doesn't count as hurt. With a maximum of 1000, a health of 799 needs healing and
  // 800 doesn't.
  return health > 0 && health < hurtBelow * maxHealth;
}
