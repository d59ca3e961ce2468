// The status in the row of a hero's skill: a condition for whom it strikes, or else a buff for himself.
#include "player/stats/state_attribute.h"
#include "practice/field/buffs.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "protocol/wire/protocol_ids.h"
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

// A battle shout also turns the monsters around him his way. Clients end the taunt by themselves.
void Taunt(const HeroAttack& skill) {
  constexpr std::int32_t battleShout = 3304;
  constexpr float earshot = 8;
  if (skill.Group() != battleShout) return;
  Receive_Forced_Aggro_Target taunt(WorldMap_SM_Protocol::FIELD_SM_FORCED_AGGRO_TARGET);
  taunt.m_nAttackerId = skill.hero.objectId;
  taunt.m_nSkillId = static_cast<std::uint16_t>(skill.row.reference_id);
  taunt.m_nDuration = 3;
  for (const auto& monster : MonstersIn(skill.zone, {skill.from, skill.direction, earshot})) {
    monster->Provoke(skill.hero.objectId);
    taunt.m_list.push_back(monster->objectId);
  }
  skill.zone.TellWatchers(skill.hero.objectId, taunt);
}

const SkillFeature statuses({.cast = Bless, .struck = Curse});
const SkillFeature taunts({.cast = Taunt});

} // namespace

} // namespace practice
