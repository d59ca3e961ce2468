// The status in the row of a hero's skill: a condition for whom it strikes, or else a buff for himself.
#include "combat/units/state_attribute.h"
#include "practice/field/buffs.h"
#include "practice/field/hero_attacks.h"
#include "tables/rows/skill_tables.h"

namespace practice {

namespace {

bool IsCondition(std::int32_t statusId) {
  using enum StateAttribute;
  constexpr StateAttribute conditions[] = {STUN, SLOW, POISON_DOT, BLEEDING, FREEZE, ELECTRIC};
  return std::ranges::count(conditions, StateAttribute{statusId}) > 0;
}

void Bless(const HeroAttack& skill) {
  if (skill.row.status_lifeTime == 0 || IsCondition(skill.row.status_id)) return;
  Afflict(skill.zone, skill.hero.objectId, skill.row, skill.hero.objectId, 0);
}

void Curse(const HeroAttack& skill, std::span<const CSPACKET_SKILLSTRUCK> hits) {
  if (!IsCondition(skill.row.status_id)) return;
  for (const CSPACKET_SKILLSTRUCK& hit : hits)
    Afflict(skill.zone, hit.objectID, skill.row, skill.hero.objectId, static_cast<float>(hit.damage));
}

const SkillFeature statuses({.cast = Bless, .struck = Curse});

} // namespace

} // namespace practice
