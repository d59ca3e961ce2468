// Plain attacks, grabs and guards of heroes.
#include "practice/field/hero_attacks.h"

#include "practice/field/buffs.h"
#include "practice/field/monsters.h"
#include "practice/field/steering.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/looks.h"
#include "practice/world/quests/quests.h"
#include "protocol/field/damage_kinds.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/state_attribute.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum StatusOptionType;

namespace {

constexpr float arrowRange = 20, grabRange = 4, throwDistance = 3, throwReach = 1.5f; // metres
constexpr std::uint16_t guardBuff = 32, mostCombo = 999;
constexpr float guardedShare = 0.2f;
const Table<TableDataSingleAtk> comboTable("Common/BaseInfo_SingleAtk");

bool IsPlain(const ZoneHero& hero, std::int32_t skillId) {
  return skillTable.Row(skillId).type == "normal_attack" ||
         skillId == hero.player->Leader().Class().chargeAttackID;
}

// Returns the bonus of a plain attack's place in the combo, as a share of the damage. Returns 0 for the first
// attack of a combo and for skills. The table names the fifth bonus BATK_1.
float ComboBonus(const Hero& hero, std::int32_t skillId) {
  const TableDataSingleAtk& row = comboTable.Row(hero.heroClass);
  const std::array bonuses{row.atk_1, row.atk_2, row.atk_3, row.atk_4, row.batk_1};
  const int place = skillId - hero.Class().attackStart_ID;
  return place >= 0 && place < std::ssize(bonuses) ? bonuses[static_cast<std::size_t>(place)] : 0;
}

// Returns the factor that makes the classes equal in fields. Their rates against other heroes are balanced
// for the arena. `fight_curve battle` measures how long each class needs to beat the others.
float ClassFactor(const ZoneHero& attacker) {
  switch (E_CHARACTER{attacker.player->Leader().heroClass}) {
    case E_CHARACTER::LONG_SWARD:
      return 1.09f;
    case E_CHARACTER::Macho:
      return 2.35f;
    case E_CHARACTER::BOW:
      return 1.17f;
    case E_CHARACTER::SORCERER:
      return 0.9f;
    default:
      return 1;
  }
}

// Returns the factor of hits on ordinary monsters in fields. Swordsmen and Shield Bearers have to walk from
// one monster to the next, and would need half as long again as the others for each level.
float HuntFactor(const ZoneHero& attacker) {
  constexpr int firstLevel = 10; // a newcomer shouldn't beat bandits
  if (attacker.player->Leader().Level() < firstLevel) return 1;
  switch (E_CHARACTER{attacker.player->Leader().heroClass}) {
    case E_CHARACTER::LONG_SWARD:
      return 1.5f;
    case E_CHARACTER::Macho:
      return 1.7f;
    default:
      return 1;
  }
}

// Returns one hit of the hero on the target, calculated as in stages. The target's protection is applied
// later.
Blow HitOn(const Zone& zone, const ZoneHero& hero, std::uint32_t targetId, float share, bool isSkill,
           float addedChance = 0) {
  const HeroStats own(hero.player->Leader());
  const float attack =
      Random(own.MinDamage(), own.MaxDamage()) + BuffedGain(hero.player->Leader(), ATK_DMG_VALUE);
  Blow blow{hero.objectId, attack * share};
  float chance = own.Total(CRI_CHANCE_RATE) + addedChance;
  float critical = Random(own.Share(CRI_DAMAGE_MIN_RATE), own.Share(CRI_DAMAGE_MAX_RATE)) +
                   BuffedGain(hero.player->Leader(), CRI_DAMAGE_RATE) / certain;
  float extra = own.Total(DMG_BONUS_VALUE) + (isSkill ? own.Total(SKILL_BONUS_VALUE) : 0);
  if (const auto monster = zone.Find<ZoneMonster>(targetId)) {
    extra += own.Total(monster->IsBoss() ? DMG_BONUS_BOSS_VALUE : DMG_BONUS_MOB_VALUE);
    if (!monster->IsBoss()) blow.damage *= HuntFactor(hero);
  }
  if (const auto rival = zone.Find<ZoneHero>(targetId)) {
    const HeroStats his(rival->player->Leader());
    chance -= his.Total(CRITICAL_PERCENTAGE_REGIST);
    critical -= his.Share(CRITICAL_DAMAGE_REGIST);
    blow.damage *= (1 + own.Share(PK_ATTACK)) * ClassFactor(hero);
  }
  blow.isCritical = RollChance(chance);
  if (blow.isCritical) blow.damage *= 1 + std::max(critical, 0.0f);
  blow.damage += extra;
  return blow;
}

// Plain attacks cause the conditions for which the hero's equipment gives a chance. The shares are in
// ten-thousandths: of the damage that the target loses each second, and of its speed.
void AfflictByEquipment(Zone& zone, const ZoneHero& hero, const HeroStats& own,
                        const CSPACKET_SKILLSTRUCK& hit) {
  using enum StateAttribute;
  constexpr std::pair<StatusOptionType, StateAttribute> chances[] = {
      {SLOW_PROBABILITY_ADDITION, SLOW},
      {POISON_PROBABILITY_ADDITION, POISON_DOT},
      {BLEEDING_PROBABILITY_ADDITION, BLEEDING},
      {FREEZE_PROBABILITY_ADDITION, FREEZE},
      {ELECTRIC_PROBABILITY_ADDITION, ELECTRIC}};
  constexpr float shareOfDamage = 500, shareOfSpeed = 2000;
  SkillStatus status;
  status.seconds = 3;
  for (const auto& [chance, condition] : chances) {
    status.id = static_cast<std::int32_t>(condition);
    status.value = condition == SLOW ? shareOfSpeed : shareOfDamage;
    if (own.Total(chance) > 0)
      Afflict(zone, hit.objectID, status, hero.objectId, static_cast<float>(hit.damage));
  }
}

void CountCharge(WorldService& world, const WorldClient& client, std::uint32_t skill) {
  if (std::cmp_equal(skill, client.player->Leader().Class().chargeAttackID))
    CountFor(world, *client.player, eQuestIdTutorial::USE_SKILL_CHARGE);
}

void Attack(WorldService& world, WorldClient& client, Place& place, const Request_NormalAttack& request) {
  Zone zone(world, place);
  if (const auto attack = AttackOf(zone, client, request)) attack->Swing(request.newPos);
  CountCharge(world, client, request.skillID);
}

void Shoot(WorldService& world, WorldClient& client, Place& place,
           const Request_Archer_NormalAttack& request) {
  Zone zone(world, place);
  if (const auto attack = AttackOf(zone, client, request)) attack->Shoot(request.targetID);
  CountCharge(world, client, request.skillID);
}

std::optional<CSPACKET_SKILLSTRUCK> Grip(Zone& zone, const ZoneHero& hero, std::uint32_t targetId, int hits,
                                         Knock knock) {
  Blow blow = HitOn(zone, hero, targetId, 1, false);
  blow.damage *= static_cast<float>(hits);
  blow.hits = hits;
  blow.knock = knock;
  return ApplyDamage(zone, targetId, blow);
}

// The hero hits the monster twice, and throws it at the monsters behind it.
void Grab(WorldService& world, WorldClient& client, Place& place, const Request_GrabAttack& request) {
  Zone zone(world, place);
  const auto hero = Fighter(zone, client, request.pos, request.dir);
  const auto held = hero ? zone.Find<ZoneMonster>(request.targetID) : nullptr;
  const bool reaches = held && held->CanBeKnocked() && Distance(held->position, request.pos) <= grabRange;
  const auto hit = reaches ? Grip(zone, *hero, held->objectId, 2, Knock::None) : std::nullopt;
  if (!hit) {
    Receive_GrabAttack failure(FIELD_SM_GRABATTACK);
    failure.errorCode = 1;
    return world.Send(client, failure);
  }
  const vector2 from = held->position;
  held->position = Ahead(from, request.dir, throwDistance);
  held->Hold(3);
  Receive_GrabStruck grab(FIELD_SM_GRABSTRUCK);
  grab.mainInfo = {hero->objectId, request.pos,    request.newPos,  request.skillID, held->objectId,
                   from,           held->position, hit->damage / 2, hit->damage / 2, hit->hp};
  // The record has both hits together.
  std::ranges::transform(hit->lstElementDamage, grab.mainInfo.lstElementDamage1.begin(),
                         [](std::int32_t damage) { return damage / 2; });
  grab.mainInfo.lstElementDamage2 = grab.mainInfo.lstElementDamage1;
  for (const auto& other : MonstersIn(zone, {held->position, {0, 1}, throwReach})) {
    if (other == held) continue;
    if (const auto bump = Grip(zone, *hero, other->objectId, 1, Knock::Down))
      grab.lst_throwHit.push_back(
          {bump->objectID, bump->newPos, bump->damageType, bump->damage, bump->hp, bump->lstElementDamage});
  }
  zone.SendToWatchers(hero->objectId, grab);
}

// Sends no answer, because the buff shows the guard to all clients.
void Guard(WorldService& world, WorldClient& client, Place& place, const Request_Defence& request) {
  Zone zone(world, place);
  const auto stance = AttackOf(zone, client, request);
  if (stance && request.defenceOn)
    GiveBuff(zone, stance->hero.objectId,
             {.id = guardBuff,
              .seconds = double(stance->row.status_lifeTime),
              .value = whole * (1 - guardedShare)});
}

void SoftenByGuard(Zone& zone, ZoneObject& target, Blow& blow) {
  if (blow.ignoresDefence || !HasBuff(zone, target.objectId, guardBuff)) return;
  blow.damage *= guardedShare;
  blow.knock = Knock::None;
}

void AllowCombos(Zone& zone, WorldClient& client) {
  Receive_ComboHitInfo combo(SM_HERO_COMBOHIT_INFO);
  combo.comboCount = mostCombo;
  zone.world.Send(client, combo);
}

const FightFeature guards({.soften = SoftenByGuard});
const ZoneFeature combos({.greet = AllowCombos});
const WorldFeature attacks([](WorldService& world) {
  world.On(FIELD_CM_NORMALATTACK, Attack);
  world.On(FIELD_CM_ARCHER_NORMALATTACK, Shoot);
  world.On(FIELD_CM_GRABATTACK, Grab);
  world.On(FIELD_CM_SKILL_DEFENCE, Guard);
});

} // namespace

std::shared_ptr<ZoneHero> Fighter(Zone& zone, WorldClient& client, vector2 position, vector2 direction) {
  const auto hero = zone.HeroOf(client);
  if (!hero || hero->Hp() == 0) return nullptr;
  if (client.player->Leader().isRiding) Dismount(zone.world, client, zone.place); // heroes fight on foot
  zone.world.Move(zone.place, *client.player, position, direction, MoveKind::Silent);
  return hero;
}

const TableDataSkillLevelUp* HeroAttack::FindRow(const ZoneHero& hero, std::int32_t skillId) {
  const auto* skill = skillTable->GetData(skillId);
  if (!skill || skill->skill_job != hero.player->Leader().heroClass) return nullptr;
  for (const CSPACKET_SKILLINFO& known : hero.player->Leader().skills.known) {
    if (std::cmp_not_equal(known.skillID, skillId)) continue;
    if (const auto* row = skillLevelTable->GetData(skillId, known.skillLevel)) return row;
  }
  const auto levels = skillLevelTable->GetGroupData(skillId);
  return levels.empty() ? nullptr : levels.front();
}

const TableDataSkillLevelUp& HeroAttack::RowOf(const ZoneHero& hero, std::int32_t skillId) {
  if (const auto* row = FindRow(hero, skillId)) return *row;
  throw std::out_of_range(fmt::format("{} has no skill {}", hero.player->nickname, skillId));
}

// Sends the record of hits even if it is empty, because the client only starts the attack then.
void HeroAttack::Swing(vector2 newPosition) const {
  const auto skill = static_cast<std::uint16_t>(row.reference_id);
  Receive_NormalAttack attack(FIELD_SM_NORMALATTACK);
  attack.attack = {hero.objectId, from, newPosition, direction, skill};
  zone.SendToWatchers(hero.objectId, attack);

  Receive_NormalStruck struck(FIELD_SM_NORMALSTRUCK);
  struck.attackerID = hero.objectId;
  struck.skillID = skill;
  struck.lst_Hit = StrikeAround(0);
  zone.SendToWatchers(hero.objectId, struck);
}

void HeroAttack::Shoot(std::uint32_t targetId) const {
  const auto hit =
      (ArrowReaches(targetId) ? Strike(targetId, 0) : std::nullopt).value_or(CSPACKET_SKILLSTRUCK{});
  Receive_Archer_NormalAttack shot(FIELD_SM_ARCHER_NORMALATTACK);
  shot.info = {hero.objectId,       from,           direction,  static_cast<std::uint16_t>(row.reference_id),
               hit.objectID,        hit.damageType, hit.damage, hit.hp,
               hit.lstElementDamage};
  zone.SendToWatchers(hero.objectId, shot);
}

float HeroAttack::DamageBonus() const {
  return float(row.adddmg_per) / certain / float(std::max(row.totalHitCount, 1));
}

std::vector<std::uint32_t> HeroAttack::EnemiesIn(const Reach& reach) const {
  std::vector<std::uint32_t> enemies;
  for (const auto& monster : MonstersIn(zone, reach)) enemies.push_back(monster->objectId);
  for (const auto& other : HeroesIn(zone, reach)) {
    if (MayAttack(zone, hero, *other)) enemies.push_back(other->objectId);
  }
  return enemies;
}

std::optional<CSPACKET_SKILLSTRUCK> HeroAttack::Strike(std::uint32_t targetId, std::size_t section) const {
  const int hits = section < row.hitCount.size() ? row.hitCount[section] : 0;
  if (hits <= 0) return {};
  const float bonus = DamageBonus() + ComboBonus(hero.player->Leader(), row.reference_id);
  Blow blow =
      HitOn(zone, hero, targetId, 1 + bonus, !IsPlain(hero, row.reference_id), AddedByRunes(CRI_CHANCE_RATE));
  blow.damage = (blow.damage + AddedByRunes(SKILL_BONUS_VALUE)) * float(hits);
  blow.hits = hits;
  if (Random(0, certain) < row.IsknockPer) blow.knock = static_cast<Knock>(row.Isknock);
  auto struck = ApplyDamage(zone, targetId, blow);
  if (!struck) return {};
  const HeroStats own(hero.player->Leader());
  if (const float stolen = own.Share(HP_STEAL_RATE); stolen > 0)
    Heal(zone, hero, static_cast<float>(struck->damage) * stolen);
  if (const float chance = own.Total(REDUCE_ATTACK_COOLTIME_RATE); chance > 0 && RollChance(chance)) {
    struck->damageType |= static_cast<std::uint8_t>(HpType::COOLING);
    ShortenCooldowns(zone, hero);
  }
  if (IsPlain(hero, row.reference_id)) AfflictByEquipment(zone, hero, own, *struck);
  return struck;
}

std::vector<CSPACKET_SKILLSTRUCK> HeroAttack::StrikeAll(std::span<const std::uint32_t> enemies,
                                                        std::size_t section) const {
  std::vector<CSPACKET_SKILLSTRUCK> hits;
  for (const std::uint32_t enemy : enemies) {
    if (const auto hit = Strike(enemy, section)) hits.push_back(*hit);
  }
  return hits;
}

std::vector<CSPACKET_SKILLSTRUCK> HeroAttack::StrikeAround(std::size_t section) const {
  if (section >= row.hitAngle.size()) return {};
  return StrikeAll(EnemiesIn({from, direction, row.range, float(row.hitAngle[section])}), section);
}

bool HeroAttack::ArrowReaches(std::uint32_t targetId) const {
  return std::ranges::count(EnemiesIn({.from = from, .range = arrowRange}), targetId) > 0;
}

} // namespace practice
