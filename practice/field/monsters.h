#pragma once
#include <set>

#include "practice/field/zone.h"

struct TableDataSkillInfo;
struct TableDataWorldMapRP;
struct TableDataWorldMonster;

namespace practice {

// A monster of a spawn row. It wanders about its home, fights who hurts it or comes too near, walks home when
// it is led too far, and after its death another takes its place.
class ZoneMonster : public ZoneObject {
 public:
  // Null when the tables lack the spawn row or its monster. The zone doesn't have it yet.
  static std::shared_ptr<ZoneMonster> Make(std::int32_t spawnId);
  static std::shared_ptr<ZoneMonster> Make(const TableDataWorldMapRP& spawn); // a row that lasts
  ZoneMonster(const TableDataWorldMapRP& spawn, const TableDataWorldMonster& row);

  void ListIn(Receive_SectorNewInfo& sector) const override;
  void ShowTo(WorldService& world, WorldGuest& guest) const override;
  void Live(Zone& zone, double seconds) override;

  // Not while it is dead, on its way home, allied or immune.
  bool CanBeHurt() const;
  bool CanBeKnocked() const;
  bool IsTrap() const; // traps.cpp puts those in
  bool IsBoss() const;
  bool IsRaidBoss() const;
  // It does nothing for so long: stunned, frozen, held or lying. 0 sets it free.
  void Hold(double seconds);
  void TellHp(Zone& zone, bool ofShield) const;
  // It turns to that hero.
  void Provoke(std::uint32_t heroId) { targetId = heroId; }

  const TableDataWorldMapRP& spawn;
  const TableDataWorldMonster& row;
  vector2 home;
  std::uint32_t hp = 0, maxHp = 0;
  std::uint32_t shieldHp = 0, shieldMaxHp = 0;
  float damage = 0, defence = 0;
  float speedFactor = 1; // below 1 while it is slowed
  std::uint32_t targetId = 0; // 0 at peace
  std::uint32_t lastAttackerId = 0; // he gets the reward
  std::set<std::uint32_t> foes; // who have struck it since it was whole
  bool comesBack = true;
  bool isPulled = false; // and stays bent until it moves

 private:
  enum class Doing { Resting, Wandering, Chasing, Attacking, Held, Returning, Lying };

  CSPACKET_OBJINFO_MONSTER Record() const;
  float Speed() const;
  bool IsGuardian() const;
  void Decide(Zone& zone);
  std::shared_ptr<ZoneHero> FindFoe(const Zone& zone) const;
  void LookAround(Zone& zone);
  void Fight(Zone& zone, const ZoneHero& hero);
  void SetOut(Zone& zone, Doing errand, vector2 place);
  bool Walk(double seconds);
  void GiveUp(Zone& zone);
  void Recover(Zone& zone);
  void RaiseShield(Zone& zone);
  void SetAwake(Zone& zone, bool awake);
  void Die(Zone& zone);

  // monster_attacks.cpp
  float AttackRange() const;
  bool IsBursting() const; // it is ending itself
  const TableDataSkillInfo& NextSkill() const;
  void BeginAttack(Zone& zone, const ZoneHero& hero);
  void LandAttack(Zone& zone);

  Doing doing = Doing::Resting;
  double wait = 0; // seconds until it decides anew
  vector2 goal; // of its walk, or the middle of its strike
  const TableDataSkillInfo* skill = nullptr; // whose strike is still to come
  int attacksMade = 0;
  bool isAwake = true;
};

// Adds the monster to the zone. A raid boss waits until a player is near.
void Bring(Zone& zone, const std::shared_ptr<ZoneMonster>& monster);
// All of them whole and at home, as for a new run through a dungeon.
void RenewMonsters(Zone& zone);

} // namespace practice
