#include "practice/field/monsters.h"

#include "engine/base/game_time.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/rewards.h"
#include "practice/field/steering.h"
#include "practice/player/tables.h"
#include "practice/raids/battle_of_worlds.h"
#include "practice/raids/waves.h"
#include "practice/shared_tables.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// Metres. They are small, because a client drops the moves of monsters that it doesn't see.
constexpr float wanderRadius = 2, noticeRadius = 4, leash = 15, entranceRadius = 13;
constexpr double chaseStep = 0.4; // seconds between two moves of a monster that follows a hero
constexpr double corpseSeconds = 3, entranceSeconds = 3, longestRespawn = 120;
constexpr std::array<float, 5> toughnessOfClass{1, 3, 6, 12, 25};
constexpr std::int32_t raidBoss = 4, guardian = 1;
constexpr std::uint8_t walkMove = 1, returnMove = 6;

// A monster that is about to appear, and the server's uptime at which it may.
struct Vacancy {
  std::shared_ptr<ZoneMonster> next;
  double due = 0;
};

struct Vacancies {
  std::vector<Vacancy> all;
};

// Adds the monster to the zone. Returns false for a raid boss while no player is near, because its entrance
// should be seen.
bool TryToEnter(Zone& zone, const std::shared_ptr<ZoneMonster>& monster) {
  if (monster->IsRaidBoss()) {
    const auto isNear = [&](const WorldClient& client) {
      return Distance(client.player->location.position, monster->home) < entranceRadius;
    };
    if (std::ranges::none_of(zone.world.ClientsIn(zone.place), isNear)) return false;
    monster->direction = Heading(monster->home, StartOf(zone.place.region));
    monster->Hold(entranceSeconds);
  }
  zone.Add(monster);
  return true;
}

void Fill(Zone& zone) {
  for (const auto* spawn : spawnTable->GetDatas()) {
    if (spawn->regionCode != zone.place.region) continue;
    const auto monster = ZoneMonster::Make(spawn->reference_id);
    if (!monster || monster->IsTrap() || ComesWithWave(zone.place, spawn->reference_id)) continue;
    if (monster->IsRaidBoss() && IsBattleOfWorlds(zone.place))
      continue; // SendKing adds the one for the visitors
    Bring(zone, monster);
  }
}

void Refill(Zone& zone, double) {
  std::erase_if(zone.place.Of<Vacancies>().all, [&](Vacancy& vacancy) {
    return vacancy.due <= zone.world.Uptime() && TryToEnter(zone, vacancy.next);
  });
}

const ZoneFeature spawns({.fill = Fill, .live = Refill});

} // namespace

void Bring(Zone& zone, const std::shared_ptr<ZoneMonster>& monster) {
  if (!TryToEnter(zone, monster)) zone.place.Of<Vacancies>().all.push_back({monster});
}

bool LivesIn(const WorldService& world, const Player& player, std::int32_t region, std::int32_t monster) {
  constexpr double journey = 5; // seconds
  const auto place = world.PlaceAhead(player, region);
  const auto isAway = [&](const TableDataWorldMapRP& spawn) {
    return place && std::ranges::any_of(place->Of<Vacancies>().all, [&](const Vacancy& vacancy) {
             return vacancy.next->spawn.reference_id == spawn.reference_id &&
                    vacancy.due > world.Uptime() + journey;
           });
  };
  return std::ranges::any_of(spawnTable->GetDatas(), [&](const TableDataWorldMapRP* spawn) {
    return spawn->regionCode == region && spawn->monsterID == monster && !isAway(*spawn);
  });
}

void RenewMonsters(Zone& zone) {
  for (const auto& monster : zone.All<ZoneMonster>()) {
    if (!monster->IsTrap()) zone.Remove(monster->objectId);
  }
  zone.place.Of<Vacancies>().all.clear();
  Fill(zone);
}

std::shared_ptr<ZoneMonster> ZoneMonster::Make(std::int32_t spawnId) {
  const auto* spawn = spawnTable->GetData(spawnId);
  return spawn ? Make(*spawn) : nullptr;
}

std::shared_ptr<ZoneMonster> ZoneMonster::Make(const TableDataWorldMapRP& spawn) {
  const auto* row = monsterTable->GetData(spawn.monsterID);
  return row ? std::make_shared<ZoneMonster>(spawn, *row) : nullptr;
}

ZoneMonster::ZoneMonster(const TableDataWorldMapRP& spawnRow, const TableDataWorldMonster& monsterRow)
    : spawn(spawnRow), row(monsterRow) {
  const auto level = static_cast<float>(row.level);
  position = home = {static_cast<float>(spawn.respawnX), static_cast<float>(spawn.respawnZ)};
  // Health and damage rise with the level as the equipment and the critical hits of heroes do.
  const float square = level * level;
  const float health = (90 + 40 * level + 1.1f * square) * (1 + 0.0002f * square);
  hp = maxHp = static_cast<std::uint32_t>(health * toughnessOfClass.at(row.monsterclass));
  damage = (14 + 4 * level + 0.02f * square * level) * (1 + 0.15f * static_cast<float>(row.monsterclass));
  defence = level;
  isAwake = !IsGuardian();
  wait = Random(2.0f, 6.0f);
}

CSPACKET_OBJINFO_MONSTER ZoneMonster::Record() const {
  return {.objectID = objectId,
          .pos = position,
          .dir = direction,
          .zenID = static_cast<std::uint32_t>(spawn.reference_id),
          .hp = hp,
          .maxHp = maxHp,
          .shieldHp = shieldHp,
          .shieldMaxHp = shieldMaxHp,
          .destnation = position,
          .moveSpeed = row.movespeed * speedFactor,
          .attackSpeed = row.attackspeed};
}

void ZoneMonster::ListIn(Receive_SectorNewInfo& sector) const {
  if (hp > 0) sector.lst_monster.push_back(Record());
}

void ZoneMonster::ShowTo(WorldService& world, WorldClient& client) const {
  Receive_SectorNewMonster coming(FIELD_SM_SECTOR_NEWOBJECT_MONSTER);
  coming.monsterInfo = Record();
  if (hp > 0) world.Send(client, coming);
}

bool ZoneMonster::CanBeHurt() const {
  return hp > 0 && doing != Doing::Returning && spawn.alliance != 1 && !IsTrap();
}

bool ZoneMonster::CanBeKnocked() const {
  return row.resistRate_knockback == 0 && row.movable != 1;
}

bool ZoneMonster::IsBoss() const {
  return row.monsterclass > 0;
}

bool ZoneMonster::IsRaidBoss() const {
  return row.monsterclass == raidBoss;
}

bool ZoneMonster::IsTrap() const {
  return row.immuneRate == whollyImmune;
}

bool ZoneMonster::IsGuardian() const {
  return row.exceptionType == guardian;
}

float ZoneMonster::Speed() const {
  return row.movespeed * speedFactor * (doing == Doing::Returning ? 2 : 1);
}

void ZoneMonster::Hold(double seconds) {
  if (hp == 0) return;
  Interrupt();
  wait = seconds > 0 ? std::max(wait, seconds) : 0;
}

void ZoneMonster::Interrupt() {
  if (std::exchange(doing, Doing::Held) != Doing::Held) wait = 0;
  skill = nullptr;
}

void ZoneMonster::Live(Zone& zone, double seconds) {
  if (hp == 0 && doing != Doing::Lying && !IsBursting()) return Die(zone);
  RaiseShield(zone);
  const bool walks = doing == Doing::Wandering || doing == Doing::Chasing || doing == Doing::Returning;
  if (walks && Walk(seconds) && doing == Doing::Returning) return Recover(zone);
  const bool isAtPeace = doing == Doing::Resting || doing == Doing::Wandering;
  if (isAtPeace && targetId == 0) LookAround(zone);
  wait -= seconds;
  if (IsHeld(zone, objectId)) return;
  if (wait <= 0 || (isAtPeace && targetId != 0)) Decide(zone);
}

void ZoneMonster::Decide(Zone& zone) {
  if (doing == Doing::Lying) return zone.Remove(objectId);
  if (std::exchange(isPulled, false)) return SetOut(zone, Doing::Chasing, position);
  if (skill) return LandAttack(zone);
  if (doing == Doing::Returning)
    return SetOut(zone, Doing::Returning, home); // send the move again, since the client may have dropped it
  if (targetId != 0 && row.normalattackid != 0) {
    const auto hero = FindFoe(zone);
    constexpr int patience = 30; // seconds
    if (!hero) {
      const bool waits = IsBoss() && HasFallenFoe(zone) && ++secondsWaited <= patience;
      return waits ? Hold(1) : GiveUp(zone);
    }
    secondsWaited = 0;
    targetId = hero->objectId;
    return Fight(zone, *hero);
  }
  targetId = 0;
  doing = Doing::Resting;
  if (isAwake && row.movable != 1) {
    SetOut(zone, Doing::Wandering,
           {home.x + Random(-wanderRadius, wanderRadius), home.z + Random(-wanderRadius, wanderRadius)});
  }
  wait = Random(4.0f, 9.0f);
}

// Returns the monster's target. If that hero is dead or too far away, returns another hero who has hit the
// monster, or null.
std::shared_ptr<ZoneHero> ZoneMonster::FindFoe(const Zone& zone) const {
  const auto isNear = [&](std::uint32_t heroId) {
    const auto hero = zone.Find<ZoneHero>(heroId);
    return hero && hero->Hp() > 0 && Distance(home, hero->position) <= leash;
  };
  if (isNear(targetId)) return zone.Find<ZoneHero>(targetId);
  const auto next = std::ranges::find_if(foes, isNear, &decltype(foes)::value_type::first);
  return next == foes.end() ? nullptr : zone.Find<ZoneHero>(next->first);
}

// Returns true if a hero who has hit the monster lies near its home. Bosses wait for him, so that a player
// who pays to revive there can go on with the fight. They only do so for a while, or others could heal
// meanwhile.
bool ZoneMonster::HasFallenFoe(const Zone& zone) const {
  return std::ranges::any_of(foes, [&](const auto& foe) {
    const auto hero = zone.Find<ZoneHero>(foe.first);
    return hero && hero->Hp() == 0 && Distance(home, hero->position) <= leash;
  });
}

// Attacks a player's hero who comes near. Ignores bots.
void ZoneMonster::LookAround(Zone& zone) {
  if (row.normalattackid == 0 || spawn.alliance == 1) return;
  for (const WorldClient& client : zone.world.ClientsIn(zone.place)) {
    if (Distance(position, client.player->location.position) >= noticeRadius) continue;
    const auto hero = zone.HeroOf(client);
    if (hero && hero->Hp() > 0) targetId = hero->objectId;
  }
}

void ZoneMonster::Fight(Zone& zone, const ZoneHero& hero) {
  if (!isAwake) return SetAwake(zone, true);
  const float reach = AttackRange();
  if (Distance(position, hero.position) <= reach) return BeginAttack(zone, hero);
  if (row.movable == 1) return Hold(chaseStep);
  // Monsters stop at different sides, or a pack would stand in one place.
  const vector2 back = Heading(hero.position, position);
  const float side = (static_cast<float>(objectId % 3) - 1) * 0.3f * reach;
  SetOut(zone, Doing::Chasing, Ahead(Ahead(hero.position, back, 0.7f * reach), {back.z, -back.x}, side));
}

void ZoneMonster::SetOut(Zone& zone, Doing errand, vector2 place) {
  doing = errand;
  goal = place;
  direction = Heading(position, goal);
  wait = chaseStep;
  Receive_MonsterMove move(FIELD_SM_MONMOVE);
  move.move = {objectId, errand == Doing::Returning ? returnMove : walkMove, position, goal};
  zone.SendToWatchers(objectId, move);
}

// Returns true when the monster has arrived.
bool ZoneMonster::Walk(double seconds) {
  const float step = Speed() * static_cast<float>(seconds);
  const bool arrives = Distance(position, goal) <= step;
  position = arrives ? goal : Ahead(position, Heading(position, goal), step);
  return arrives;
}

void ZoneMonster::GiveUp(Zone& zone) {
  targetId = 0;
  Receive_Object_Comeback comeback(FIELD_SM_SECTOR_OBJECT_COMBAK);
  comeback.objectID = objectId;
  zone.SendToWatchers(objectId, comeback);
  SetOut(zone, Doing::Returning, home);
}

void ZoneMonster::Recover(Zone& zone) {
  doing = Doing::Resting;
  targetId = 0;
  wait = Random(4.0f, 9.0f);
  foes.clear();
  hp = maxHp;
  shieldHp = shieldMaxHp;
  SendHp(zone, false);
  if (shieldMaxHp > 0) SendHp(zone, true);
  if (IsGuardian()) SetAwake(zone, false);
}

void ZoneMonster::SendHp(Zone& zone, bool ofShield) const {
  Receive_Object_HpChange change(FIELD_SM_SECTOR_OBJECT_HPCHANGE);
  change.objectID = objectId;
  change.hpType = ofShield;
  change.Hp = ofShield ? shieldHp : hp;
  change.maxHp = ofShield ? shieldMaxHp : maxHp;
  zone.SendToWatchers(objectId, change);
}

// Gives a raid boss its shield once, when it has lost half its health.
void ZoneMonster::RaiseShield(Zone& zone) {
  if (!IsRaidBoss() || shieldMaxHp > 0 || hp == 0 || hp > maxHp / 2) return;
  shieldHp = shieldMaxHp = maxHp / 10;
  SendHp(zone, true);
}

void ZoneMonster::SetAwake(Zone& zone, bool awake) {
  isAwake = awake;
  zone.SendState(objectId, awake ? E_ObjectState::ACTIVE : E_ObjectState::INACTIVE);
  if (awake) Hold(1.2); // until it has got up
}

void ZoneMonster::Die(Zone& zone) {
  doing = Doing::Lying;
  wait = corpseSeconds;
  const auto killer = KillerOf(zone, *this);
  for (const auto& hunter : HuntersOf(zone, *this, killer.get())) Reward(zone, *hunter, *this);
  // Clients that know of the reward before the death show it only when the last hit lands.
  zone.SendDeath(objectId);
  for (const auto& [file, feature] : FightFeature::All()) {
    if (feature.monsterDied) feature.monsterDied(zone, *this, killer.get());
  }
  if (!comesBack || IsRaidBoss()) return; // whatever has brought a raid's boss also brings the next one
  const double respawn =
      spawn.respawnTime > 0 ? std::min<double>(spawn.respawnTime, longestRespawn) : longestRespawn;
  zone.place.Of<Vacancies>().all.push_back({Make(spawn.reference_id), zone.world.Uptime() + respawn});
}

} // namespace practice
