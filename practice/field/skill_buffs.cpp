// Effects of a hero's skill besides damage: conditions for its victims, or a buff for the hero and his party.
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/world/party/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"

namespace practice {

namespace {

constexpr std::uint16_t healingBuff = 13; // heals at once

// Returns the hero. If the skill is for his own side, also returns the members of his party in its range.
std::vector<std::uint32_t> BlessedBy(const HeroAttack& skill) {
  constexpr std::int32_t ownSide = 3;
  std::vector blessed{skill.hero.objectId};
  const auto party = skill.row.apply_target == ownSide ? PartyOf(*skill.hero.player) : nullptr;
  if (!party) return blessed;
  for (const auto& other : HeroesIn(skill.zone, {.from = skill.hero.position, .range = skill.row.range})) {
    if (other->objectId != skill.hero.objectId && PartyOf(*other->player) == party)
      blessed.push_back(other->objectId);
  }
  return blessed;
}

void Bless(const HeroAttack& skill) {
  const std::uint32_t heroId = skill.hero.objectId;
  const SkillStatus status = skill.Status();
  const float healing = skill.RuneGain(StatusOptionType::RUNE_INCREASE_HEAL);
  for (const std::uint32_t id : BlessedBy(skill)) {
    if (status.seconds > 0 && !status.IsCondition()) Afflict(skill.zone, id, status, heroId, 0);
    if (healing > 0) GiveBuff(skill.zone, id, {healingBuff, 0, healing, heroId});
  }
}

// A condition that begins when clients show the hit, which is later than the server's.
struct LateCurse {
  double wait = 0;
  SkillStatus status;
  std::uint32_t targetId = 0, heroId = 0;
  float damage = 0; // damage that the hit does
};
struct LateCurses : std::vector<LateCurse> {};

void Curse(const HeroAttack& skill, std::span<const CSPACKET_SKILLSTRUCK> hits) {
  constexpr std::int32_t chainArrow = 3410;
  const double wait = skill.Group() == chainArrow ? 0.8 : 0.4;
  for (const SkillStatus& status : {skill.Status(), skill.BookStatus()}) {
    if (!status.IsCondition()) continue;
    for (const CSPACKET_SKILLSTRUCK& hit : hits) {
      skill.zone.place.Of<LateCurses>().push_back(
          {wait, status, hit.objectID, skill.hero.objectId, static_cast<float>(hit.damage)});
    }
  }
}

void BeginLateCurses(Zone& zone, double seconds) {
  for (LateCurse& curse : std::exchange(zone.place.Of<LateCurses>(), {})) {
    if ((curse.wait -= seconds) > 0) {
      zone.place.Of<LateCurses>().push_back(curse);
    } else if (zone.Find(curse.targetId)) {
      Afflict(zone, curse.targetId, curse.status, curse.heroId, curse.damage);
    }
  }
}

// A battle shout makes the monsters nearby attack the hero. Clients end that effect without a message.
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
  skill.zone.SendToWatchers(skill.hero.objectId, taunt);
}

const SkillFeature statuses({.cast = Bless, .struck = Curse});
const SkillFeature taunts({.cast = Taunt});
const ZoneFeature lateCurses({.live = BeginLateCurses});

} // namespace

} // namespace practice
