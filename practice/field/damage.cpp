#include "practice/field/damage.h"

#include "practice/field/buffs.h"
#include "practice/field/monsters.h"
#include "practice/field/random_bosses.h"
#include "practice/field/steering.h"
#include "practice/player/elements.h"
#include "practice/player/hero_stats.h"
#include "practice/raids/battle_of_worlds.h"
#include "protocol/field/damage_kinds.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum StatusOptionType;

namespace {

constexpr float knockDistance = 2, pullDistance = 1.5f; // metres
// The client shows the fall a little later, and needs 1.8 seconds to get up.
constexpr double knockSeconds = 2.4;

// Heroes who have just died, each with his killer. Clients are notified at the next update.
struct Fallen {
  std::vector<std::pair<std::uint32_t, std::uint32_t>> heroes;
};

auto& FightFeatures() {
  static InFileOrder<FightFeature::Hooks> features;
  return features;
}

// Returns the damage, rounded up so that it can be divided by the hits: the client subtracts damage / hits at
// each hit.
std::int32_t DamageOf(const Blow& blow, float defence) {
  const float through = blow.ignoresDefence ? blow.damage : blow.damage * 100 / (100 + defence);
  const int hits = std::max(blow.hits, 1);
  return through > 0 ? static_cast<std::int32_t>(std::ceil(through / static_cast<float>(hits))) * hits : 0;
}

std::uint32_t Less(std::uint32_t hp, std::int32_t damage) {
  return hp - std::min(hp, static_cast<std::uint32_t>(damage));
}

CSPACKET_SKILLSTRUCK RecordOf(const Zone& zone, const ZoneObject& target, const Blow& blow, float defence) {
  CSPACKET_SKILLSTRUCK record{
      .objectID = target.objectId,
      .actionType = static_cast<std::uint8_t>(blow.knock),
      .newPos = target.position,
      .damageType = static_cast<std::uint8_t>(blow.isCritical ? HpType::CRITICAL : HpType::HEALTH),
      .damage = DamageOf(blow, defence)};
  const auto attacker = zone.Find(blow.attackerId);
  if (!attacker) return record;
  const vector2 away = Heading(attacker->position, target.position);
  if (blow.knock == Knock::Back) record.newPos = Ahead(target.position, away, knockDistance);
  if (blow.knock == Knock::Pull) record.newPos = Ahead(attacker->position, away, pullDistance);
  return record;
}

// Returns the elements of the attack. Bosses deal additional damage to humans, as in stages.
ElementShares ElementsOf(const Zone& zone, const Blow& blow) {
  constexpr float ofBosses = 0.05f;
  if (blow.ignoresDefence) return {};
  if (const auto hero = zone.Find<ZoneHero>(blow.attackerId))
    return ElementAttack(HeroStats(hero->player->Leader()));
  const auto monster = zone.Find<ZoneMonster>(blow.attackerId);
  return {monster && monster->IsBoss() ? ofBosses : 0};
}

// Adds the damage of the attacker's elements, less the target's resistance to them. The client shows a number
// for each element.
void AddElements(const Zone& zone, const Blow& blow, const ElementShares& defence,
                 CSPACKET_SKILLSTRUCK& record) {
  const ElementShares attack = ElementsOf(zone, blow);
  const int hits = std::max(blow.hits, 1);
  const auto eachHit = static_cast<float>(record.damage / hits);
  for (std::size_t i = 0; i < attack.size(); ++i) {
    const float share = std::max(attack[i] - defence[i], 0.0f);
    record.lstElementDamage[i] = static_cast<std::int32_t>(eachHit * share) * hits;
  }
  for (const std::int32_t added : record.lstElementDamage) record.damage += added;
}

CSPACKET_SKILLSTRUCK HurtMonster(const Zone& zone, ZoneMonster& monster, Blow blow) {
  if (!monster.CanBeKnocked() || monster.shieldHp > 0) blow.knock = Knock::None;
  CSPACKET_SKILLSTRUCK record = RecordOf(zone, monster, blow, monster.defence);
  AddElements(zone, blow, {}, record);
  if (monster.shieldHp > 0) {
    record.damageType |= static_cast<std::uint8_t>(HpType::SHIELD);
    record.hp = monster.shieldHp = Less(monster.shieldHp, record.damage);
  } else {
    record.hp = monster.hp = Less(monster.hp, record.damage);
  }
  monster.position = record.newPos;
  if (blow.knock != Knock::None) monster.Hold(knockSeconds);
  monster.isPulled = monster.isPulled || blow.knock == Knock::Pull;
  if (zone.Find<ZoneHero>(blow.attackerId)) {
    monster.lastAttackerId = blow.attackerId;
    monster.foes[blow.attackerId] += !blow.ignoresDefence;
    if (monster.targetId == 0) monster.Provoke(blow.attackerId);
  }
  return record;
}

CSPACKET_SKILLSTRUCK HurtHero(Zone& zone, ZoneHero& hero, const HeroStats& stats, const Blow& blow) {
  const bool isByHero = zone.Find<ZoneHero>(blow.attackerId) != nullptr;
  const float defence = stats.Defence() + BuffedGain(hero.player->Leader(), DEF_VALUE);
  CSPACKET_SKILLSTRUCK record =
      RecordOf(zone, hero, blow, defence * (1 + (isByHero ? stats.Share(PK_DEFENCE) : 0)));
  AddElements(zone, blow, ElementDefence(stats), record);
  record.hp = Less(hero.Hp(), record.damage);
  hero.SetHp(record.hp);
  if (blow.knock != Knock::None)
    zone.world.Move(zone.place, *hero.player, record.newPos, hero.direction, MoveKind::Silent);
  if (record.hp == 0) zone.place.Of<Fallen>().heroes.emplace_back(hero.objectId, blow.attackerId);
  return record;
}

// Deals the damage that a hero reflects to his attacker.
void Reflect(Zone& zone, std::uint32_t heroId, std::uint32_t attackerId, std::int32_t damage) {
  const Blow back{.attackerId = heroId, .damage = static_cast<float>(damage), .ignoresDefence = true};
  if (damage <= 0 || !ApplyDamage(zone, attackerId, back)) return;
  if (const auto monster = zone.Find<ZoneMonster>(attackerId)) monster->SendHp(zone, monster->shieldHp > 0);
  if (const auto rival = zone.Find<ZoneHero>(attackerId)) SendHealth(zone, *rival);
}

// Applies a hit of an enemy with the hero's chances to dodge it, to be immune and to reflect it. Returns
// `nullopt` if he dodges.
std::optional<CSPACKET_SKILLSTRUCK> Meet(Zone& zone, ZoneHero& hero, Blow blow) {
  const HeroStats stats(hero.player->Leader());
  if (blow.ignoresDefence) return HurtHero(zone, hero, stats, blow);
  if (RollChance(stats.Total(AVOID_RATE))) return {};
  if (const auto monster = zone.Find<ZoneMonster>(blow.attackerId)) {
    const float spared = stats.Total(monster->IsBoss() ? DMG_REDUCE_BOSS_VALUE : DMG_REDUCE_MOB_VALUE);
    blow.damage = std::max(blow.damage - spared, 1.0f);
  }
  const bool isImmune = RollChance(stats.Total(IMMUNE_RATE));
  if (isImmune) blow.damage = 0;
  CSPACKET_SKILLSTRUCK record = HurtHero(zone, hero, stats, blow);
  if (isImmune) record.damageType = static_cast<std::uint8_t>(HpType::IMMUNE);
  if (RollChance(stats.Total(REFLECT_RATE))) Reflect(zone, hero.objectId, blow.attackerId, record.damage);
  return record;
}

void SendDeaths(Zone& zone, double) {
  for (const auto& [heroId, killerId] : std::exchange(zone.place.Of<Fallen>().heroes, {})) {
    const auto hero = zone.Find<ZoneHero>(heroId);
    if (!hero) continue;
    zone.SendDeath(heroId);
    for (const auto& [file, feature] : FightFeatures()) {
      if (feature.heroDied) feature.heroDied(zone, *hero, killerId);
    }
  }
}

template <class Object, class Fit>
std::vector<std::shared_ptr<Object>> Within(const Zone& zone, const Reach& reach, const Fit& isFit) {
  auto found = zone.All<Object>();
  std::erase_if(found,
                [&](const auto& object) { return !reach.Covers(object->position) || !isFit(*object); });
  std::ranges::sort(found, {}, [&](const auto& object) { return Distance(reach.from, object->position); });
  return found;
}

// Returns the factor for the difference in levels. A monster of a higher level than the hero takes less
// damage and deals more. There is no difference if heroes of several levels are called to a boss: to the king
// of the Battle of Worlds, or to one that visits a field.
float LevelFactor(const Zone& zone, const ZoneMonster* struckMonster, const ZoneHero* struckHero,
                  std::uint32_t attackerId) {
  constexpr int mostLevels = 7;
  constexpr float dealtPerLevel = 0.8f, takenPerLevel = 1.2f;
  constexpr float takenFromBossPerLevel = 1.14f; // with more, one skill of a boss would kill the hero
  const auto hero = struckHero ? nullptr : zone.Find<ZoneHero>(attackerId);
  const auto monster = struckMonster ? nullptr : zone.Find<ZoneMonster>(attackerId);
  const ZoneHero* weak = struckHero ? struckHero : hero.get();
  const ZoneMonster* strong = struckMonster ? struckMonster : monster.get();
  if (!weak || !strong || IsBattleOfWorlds(zone.place) || IsAnnouncedTo(*strong, *weak->player)) return 1;
  const int gap = std::clamp(strong->row.level - weak->player->Leader().Level(), 0, mostLevels);
  const float taken = strong->IsBoss() ? takenFromBossPerLevel : takenPerLevel;
  return std::pow(struckHero ? taken : dealtPerLevel, static_cast<float>(gap));
}

const ZoneFeature deathsToSend({.live = SendDeaths});

} // namespace

FightFeature::FightFeature(Hooks hooks, std::source_location where) {
  FightFeatures().emplace(FileOf(where), hooks);
}

const InFileOrder<FightFeature::Hooks>& FightFeature::All() {
  return FightFeatures();
}

std::optional<CSPACKET_SKILLSTRUCK> ApplyDamage(Zone& zone, std::uint32_t targetId, Blow blow) {
  const auto monster = zone.Find<ZoneMonster>(targetId);
  const auto hero = zone.Find<ZoneHero>(targetId);
  if (monster ? !monster->CanBeHurt() : !hero || hero->Hp() == 0) return {};
  if (hero && blow.attackerId != 0 && HasBuff(zone, targetId, invincibleBuff)) return {};
  ZoneObject& target = monster ? static_cast<ZoneObject&>(*monster) : *hero;
  // Skip damage over time and reflected damage: the hit that caused it has been adjusted already.
  if (!blow.ignoresDefence) blow.damage *= LevelFactor(zone, monster.get(), hero.get(), blow.attackerId);
  for (const auto step : {&FightFeature::Hooks::weigh, &FightFeature::Hooks::soften}) {
    for (const auto& [file, feature] : FightFeatures()) {
      if (feature.*step) (feature.*step)(zone, target, blow);
    }
  }
  blow.damage = std::max(blow.damage, blow.least);
  if (hero) return Meet(zone, *hero, blow);
  const CSPACKET_SKILLSTRUCK record = HurtMonster(zone, *monster, blow);
  for (const auto& [file, feature] : FightFeatures()) {
    if (feature.monsterHurt) feature.monsterHurt(zone, *monster, blow.attackerId, record.damage);
  }
  return record;
}

void SendHits(const Zone& zone, std::uint32_t attackerId, std::int32_t skillId,
              std::vector<CSPACKET_SKILLSTRUCK> hits) {
  Receive_SkillStrike strike(WorldMap_SM_Protocol::FIELD_SM_SKILLSTRUCK);
  strike.attackerID = attackerId;
  strike.skillID = static_cast<std::uint16_t>(skillId);
  strike.lst_info = std::move(hits);
  zone.SendToWatchers(attackerId, strike);
}

bool Reach::Covers(vector2 point) const {
  const Vec3 way{point.x - from.x, 0, point.z - from.z};
  return glm::length(way) <= range && Angle(way, {direction.x, 0, direction.z}) <= angle / 2;
}

std::vector<std::shared_ptr<ZoneMonster>> MonstersIn(const Zone& zone, const Reach& reach) {
  return Within<ZoneMonster>(zone, reach, [](const ZoneMonster& monster) { return monster.CanBeHurt(); });
}

std::vector<std::shared_ptr<ZoneHero>> HeroesIn(const Zone& zone, const Reach& reach) {
  return Within<ZoneHero>(zone, reach, [](const ZoneHero& hero) { return hero.Hp() > 0; });
}

} // namespace practice
