#pragma once
#include <map>

#include "practice/field/zone.h"

struct TableDataSkillInfo;
struct TableDataWorldMapRP;
struct TableDataWorldMonster;

namespace practice {

// A monster of a spawn row. It wanders around its home and fights heroes who hurt it or come too near. It
// returns home if it is led too far away. Some time after its death, another monster takes its place.
class ZoneMonster : public ZoneObject {
 public:
  // Creates a monster without adding it to the zone. Returns null if the tables lack the spawn row or its
  // monster.
  static std::shared_ptr<ZoneMonster> Make(std::int32_t spawnId);
  static std::shared_ptr<ZoneMonster> Make(const TableDataWorldMapRP& spawn); // keeps a reference to the row
  ZoneMonster(const TableDataWorldMapRP& spawn, const TableDataWorldMonster& row);

  void ListIn(Receive_SectorNewInfo& sector) const override;
  void ShowTo(WorldService& world, WorldClient& client) const override;
  void Live(Zone& zone, double seconds) override;

  // Returns false while the monster is dead, on its way home, an ally or immune.
  bool CanBeHurt() const;
  bool CanBeKnocked() const;
  bool IsTrap() const; // true for the traps that traps.cpp places
  bool IsBoss() const;
  bool IsRaidBoss() const;
  // Keeps the monster from acting for that time, for instance because it is lying. 0 sets it free. Buffs that
  // hold the monster don't need this function.
  void Hold(double seconds);
  void Interrupt(); // ends the monster's attack or walk
  void SendHp(Zone& zone, bool ofShield) const;
  // The monster attacks that hero from now on.
  void Provoke(std::uint32_t heroId) { targetId = heroId; }

  const TableDataWorldMapRP& spawn;
  const TableDataWorldMonster& row;
  vector2 home;
  std::uint32_t hp = 0, maxHp = 0;
  std::uint32_t shieldHp = 0, shieldMaxHp = 0;
  float damage = 0, defence = 0;
  float speedFactor = 1; // below 1 while the monster is slowed
  std::uint32_t targetId = 0; // 0: fights nobody
  std::uint32_t lastAttackerId = 0;
  // Number of hits by each hero since this monster was last at full health, by the hero's object id. Damage
  // over time and reflected damage add 0.
  std::map<std::uint32_t, int> foes;
  bool comesBack = true;
  bool isPulled = false; // true after a hero's skill has pulled the monster here, until it moves

 private:
  enum class Doing { Resting, Wandering, Chasing, Attacking, Held, Returning, Lying };

  CSPACKET_OBJINFO_MONSTER Record() const;
  float Speed() const;
  bool IsGuardian() const;
  void Decide(Zone& zone);
  std::shared_ptr<ZoneHero> FindFoe(const Zone& zone) const;
  bool HasFallenFoe(const Zone& zone) const;
  void LookAround(Zone& zone);
  void Fight(Zone& zone, const ZoneHero& hero);
  void SetOut(Zone& zone, Doing errand, vector2 place);
  bool Walk(double seconds);
  void GiveUp(Zone& zone);
  void Recover(Zone& zone);
  void RaiseShield(Zone& zone);
  void SetAwake(Zone& zone, bool awake);
  void Die(Zone& zone);

  // The following five are in monster_attacks.cpp.
  float AttackRange() const;
  bool IsBursting() const; // true while the monster blows itself up
  const TableDataSkillInfo& NextSkill() const;
  void BeginAttack(Zone& zone, const ZoneHero& hero);
  void LandAttack(Zone& zone);

  Doing doing = Doing::Resting;
  double wait = 0; // seconds until the monster next decides what to do
  vector2 goal; // where the monster walks, or the middle of its next hit
  const TableDataSkillInfo* skill = nullptr; // skill that the monster has begun, but that hasn't hit yet
  int attacksMade = 0;
  int secondsWaited = 0; // beside fallen heroes
  bool isAwake = true;
};

// Adds the monster to the zone. A raid boss sleeps until a player is near.
void Bring(Zone& zone, const std::shared_ptr<ZoneMonster>& monster);
// Returns true if a player who sets out now finds such a monster alive in the region.
bool LivesIn(const WorldService& world, const Player& player, std::int32_t region, std::int32_t monster);
// Brings all monsters back to their homes at full health, as for a new run through a dungeon.
void RenewMonsters(Zone& zone);

} // namespace practice
