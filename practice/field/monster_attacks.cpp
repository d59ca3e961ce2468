// Attacks of monsters. Clients get two messages: one when the attack starts, and one when it hits, with the
// heroes who are hurt.

#include "engine/base/game_time.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/steering.h"
#include "practice/shared_tables.h"
#include "protocol/field/damage_kinds.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr int attacksPerSkill = 4;
constexpr double attackSeconds = 2.2; // longer than every clip, because a client drops moves during a clip
constexpr float backJump = 3; // metres
constexpr double deepWoundSeconds = 5;

// Returns null if the table has no such skill. NextSkill counts on this to drop the slots that a
// monster doesn't use.
const TableDataSkillInfo* SkillNamed(const std::string& id) {
  std::int32_t number = 0;
  ReadNumber(id, number);
  return skillTable->GetData(number);
}

const TableDataSkillLevelUp& LevelOf(const TableDataSkillInfo& skill) {
  return skillLevelTable.Row(skill.reference_id, 0);
}

bool IsPlain(const TableDataSkillInfo& skill) {
  return skill.type == "normal_attack";
}

bool MarksGround(const TableDataSkillInfo& skill) {
  return skill.type == "monster_targetaoe_chase";
}

bool IsBurst(const TableDataSkillInfo* skill) {
  return skill && skill->type == "monster_timeattack";
}

// Seconds from BeginAttack to LandAttack. LandAttack subtracts the same value from attackSeconds,
// so the two waits together always last 2.2 seconds.
double SecondsToStrike(const TableDataSkillInfo& skill) {
  return IsPlain(skill) ? 0.35 : MarksGround(skill) || IsBurst(&skill) ? 1.1 : 0.6;
}

Blow BlowOf(const ZoneMonster& monster, const TableDataSkillInfo& skill) {
  const TableDataSkillLevelUp& level = LevelOf(skill);
  // The bonus is stored in ten-thousandths: 2500 adds a quarter to the monster's damage.
  const float bonus = static_cast<float>(level.adddmg_per) / 10000;
  const bool knocks = Random(0, 10000) < level.IsknockPer;
  return {.attackerId = monster.objectId,
          .damage = monster.damage * (1 + bonus) * Random(0.9f, 1.1f),
          .knock = knocks ? static_cast<Knock>(level.Isknock) : Knock::None};
}

// Shoots at the hero. Clients also show the arrow if he dodges it.
void Shoot(Zone& zone, const ZoneMonster& archer, const TableDataSkillInfo& skill, const ZoneHero& hero) {
  // The damage comes before the message is filled, because the message carries the health that the
  // hero has afterwards. Without a hit, it reports IMMUNE and 0 damage.
  const auto hit = ApplyDamage(zone, hero.objectId, BlowOf(archer, skill));
  Receive_Archer_NormalAttack shot(FIELD_SM_ARCHER_NORMALATTACK);
  shot.info = {.objectID = archer.objectId,
               .curPos = archer.position,
               .curDir = archer.direction,
               .skillID = static_cast<std::uint16_t>(skill.reference_id),
               .targetID = hero.objectId,
               .damageType = hit ? hit->damageType : static_cast<std::uint8_t>(HpType::IMMUNE),
               .damage = hit ? hit->damage : 0,
               .hp = hero.Hp(),
               .lstElementDamage = hit.value_or(CSPACKET_SKILLSTRUCK{}).lstElementDamage};
  zone.SendToWatchers(archer.objectId, shot);
}

} // namespace

float ZoneMonster::AttackRange() const {
  return LevelOf(skillTable.Row(row.normalattackid)).range;
}

bool ZoneMonster::IsBursting() const {
  return IsBurst(skill);
}

// Returns the attack that comes next. Every fourth attack is one of the monster's skills, in turn. A monster
// that can blow itself up does so at half its health.
const TableDataSkillInfo& ZoneMonster::NextSkill() const {
  const TableDataSkillInfo& plain = skillTable.Row(row.normalattackid);
  std::vector skills{SkillNamed(row.skillid1), SkillNamed(row.skillid2), SkillNamed(row.skillid3)};
  // Only the first slot is checked for a burst, and it may be null here. This must precede the
  // erasure, which could move another skill to the front or leave the list empty.
  if (IsBurst(skills.front())) return hp <= maxHp / 2 ? *skills.front() : plain;
  std::erase(skills, nullptr);
  if (skills.empty() || attacksMade % attacksPerSkill != attacksPerSkill - 1) return plain;
  // With two skills, attacksMade 3 gives 3 / 4 = 0, the first skill; 7 gives 1, the second; 11
  // gives 2 % 2 = 0, the first again.
  return *skills[static_cast<std::size_t>(attacksMade / attacksPerSkill) % skills.size()];
}

// Chooses the attack and announces it. Unless it is a plain shot, skill, wait and goal then hold
// what LandAttack needs to finish it.
void ZoneMonster::BeginAttack(Zone& zone, const ZoneHero& hero) {
  // The choice reads attacksMade before it is raised; the other way round, the first skill would
  // come as the third attack.
  const TableDataSkillInfo& chosen = NextSkill();
  ++attacksMade;
  doing = Doing::Attacking;
  direction = Heading(position, hero.position);
  if (IsPlain(chosen) && chosen.rangeType == 1) {
    // The arrow does its damage at once, so nothing is left to land and this wait covers the whole
    // attack.
    wait = attackSeconds;
    return Shoot(zone, *this, chosen, hero);
  }
  // Must be set before IsBursting is asked below, since that looks at this field.
  skill = &chosen;
  wait = SecondsToStrike(chosen);
  // The place of the hits is fixed now. A hero can leave marked ground in time, and a monster that
  // jumps back still hits around the spot it left.
  goal = MarksGround(chosen) ? hero.position : position;
  if (IsBursting()) {
    hp = 0; // makes the client show how the monster swells
    SendHp(zone, false);
  }
  const vector2 from = position;
  // The monster faces the hero, so a negative distance takes it 3 metres away from him.
  if (chosen.type == "monster_back_jump") position = Ahead(position, direction, -backJump);
  const CSPACKET_ATTACK attack{objectId, from, position, direction,
                               static_cast<std::uint16_t>(chosen.reference_id)};
  if (MarksGround(chosen)) {
    Receive_SkillException start(FIELD_SM_SKILLATTACK_TARGETAOE_CHASE);
    start.info = attack;
    start.poslist = {goal};
    return zone.SendToWatchers(objectId, start);
  }
  Receive_SkillAttack start(FIELD_SM_SKILLATTACK);
  start.info = attack;
  zone.SendToWatchers(objectId, start);
}

// Needs the skill that BeginAttack has stored, and clears it, so that an attack lands once and
// IsBursting is false afterwards.
void ZoneMonster::LandAttack(Zone& zone) {
  const TableDataSkillInfo& used = *std::exchange(skill, nullptr);
  const TableDataSkillLevelUp& level = LevelOf(used);
  wait = attackSeconds - SecondsToStrike(used);
  std::vector<CSPACKET_SKILLSTRUCK> hits;
  const Reach reach{goal, direction, level.MonsterReach(), static_cast<float>(level.hitAngle[0])};
  for (const auto& hero : HeroesIn(zone, reach)) {
    // A plain attack hurts only the monster's target, even if others stand in reach. A skill also
    // hurts every other hero there who has a client.
    const bool isMeant = hero->objectId == targetId || (!IsPlain(used) && zone.ClientOf(hero->objectId));
    if (const auto hit = isMeant ? ApplyDamage(zone, hero->objectId, BlowOf(*this, used)) : std::nullopt)
      hits.push_back(*hit);
  }
  // Both loops over the hits must run before the messages below, which move the list away.
  for (const auto& hit : hits)
    Afflict(zone, hit.objectID, SkillStatus(level), objectId, static_cast<float>(hit.damage));
  if (IsRaidBoss() && !IsPlain(used)) {
    for (const auto& hit : hits)
      GiveBuff(zone, hit.objectID, {.id = deepWoundBuff, .seconds = deepWoundSeconds, .giverId = objectId});
  }
  const auto skillId = static_cast<std::uint16_t>(used.reference_id);
  if (MarksGround(used)) {
    Receive_Skill_AOE_Struck strike(SM_SKILL_AOE_STRUCK);
    strike.attackerID = objectId;
    strike.skillID = skillId;
    strike.strikePos = goal;
    strike.lst_targets = std::move(hits);
    return zone.SendToWatchers(objectId, strike);
  }
  SendHits(zone, objectId, skillId, std::move(hits));
}

} // namespace practice
