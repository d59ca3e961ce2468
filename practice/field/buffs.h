#pragma once
#include "practice/field/zone.h"
#include "protocol/hero/buffs.h"
#include "tables/rows/kinds/status_option_type.h"

struct TableDataSkillLevelUp;

namespace practice {

constexpr std::uint16_t demonFormBuff = 1, deepWoundBuff = 106; // potions don't heal a deep wound

// A row of the buff table, for a while.
struct Buff {
  std::uint16_t id = 0;
  double seconds = 0;
  float value = 0; // of each of its statuses; for what hurts or heals, a second's amount
  std::uint32_t giverId = 0;
};

// Gives a living hero or monster a buff, or restarts it if it is active. Buffs of less than an hour end at
// death. Clients that see the target are notified.
void GiveBuff(Zone& zone, std::uint32_t targetId, Buff buff);
// To a guest's hero, in a town too.
void GiveBuff(WorldService& world, WorldGuest& guest, Place& place, Buff buff);
void EndBuff(Zone& zone, std::uint32_t targetId, std::uint16_t buffId);
bool HasBuff(const Zone& zone, std::uint32_t targetId, std::uint16_t buffId);
bool HasBuff(Hero& hero, std::uint16_t buffId);

// The first that begins with that status; 0 for none.
std::uint16_t BuffWithStatus(std::int32_t statusId);

// Neither stats, buffs nor mounts change a speed or the health in the client: they are told.
void SettleAbilities(Zone& zone, std::uint32_t objectId);
CSPACKET_OBJ_ABILITY AbilitiesOf(const ZoneHero& hero);
std::uint32_t MaxHealth(Hero& hero);
// What his buffs add to that stat, in the units of the tables.
float BuffedGain(Hero& hero, StatusOptionType stat);
void SendHealth(WorldService& world, WorldGuest& guest);

// What a skill or its book may bring: a condition for whom it strikes, or a blessing.
struct SkillStatus {
  SkillStatus() = default;
  explicit SkillStatus(const TableDataSkillLevelUp& skill);
  bool IsCondition() const;

  std::int32_t id = 0; // 0 for none
  float chance = 0, value = 0; // in ten-thousandths; of what hurts, the value is a share of the blow's damage
  double seconds = 0;
};
// By its chance. What the attacker's equipment adds to a condition counts, and the target's resistance.
void Afflict(Zone& zone, std::uint32_t targetId, SkillStatus status, std::uint32_t attackerId, float damage);

// For a client that enters a town or a field. Only long buffs come along.
void SendBuffs(WorldService& world, WorldGuest& guest);

} // namespace practice
