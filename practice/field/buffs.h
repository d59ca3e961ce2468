#pragma once
#include "practice/field/zone.h"
#include "protocol/hero/buffs.h"
#include "tables/rows/kinds/status_option_type.h"

struct TableDataSkillLevelUp;

namespace practice {

constexpr std::uint16_t demonFormBuff = 1;
constexpr std::uint16_t invincibleBuff = 23; // enemies can't hurt the hero
constexpr std::uint16_t deepWoundBuff = 106; // potions don't heal the hero

// An effect for a limited time, from a row of the buff table.
struct Buff {
  std::uint16_t id = 0;
  double seconds = 0;
  float value = 0; // strength of each of its statuses; for damage and healing, the amount each second
  std::uint32_t giverId = 0;
};

// Gives a living hero or monster a buff, or restarts it if it is active. Buffs of less than an hour end at
// death. Clients that see the target are notified.
void GiveBuff(Zone& zone, std::uint32_t targetId, Buff buff);
// Gives a client's hero the buff, in a town or in a field.
void GiveBuff(WorldService& world, WorldClient& client, Place& place, Buff buff);
void EndBuff(Zone& zone, std::uint32_t targetId, std::uint16_t buffId);
bool HasBuff(const Zone& zone, std::uint32_t targetId, std::uint16_t buffId);
bool HasBuff(Hero& hero, std::uint16_t buffId);
// Returns true while a buff keeps the hero or monster from acting, such as a stun.
bool IsHeld(const Zone& zone, std::uint32_t objectId);

// Returns the buff whose first status is that one, or 0 if there is none.
std::uint16_t BuffWithStatus(std::int32_t statusId);

// Sends the object's present speeds and health. The client doesn't calculate them from stats, buffs and
// mounts.
void SettleAbilities(Zone& zone, std::uint32_t objectId);
CSPACKET_OBJ_ABILITY AbilitiesOf(const ZoneHero& hero);
std::uint32_t MaxHealth(Hero& hero);
// Returns what the hero's buffs add to that stat, in the units of the tables.
float BuffedGain(Hero& hero, StatusOptionType stat);
void SendHealth(WorldService& world, WorldClient& client);

// Status that a skill or its book may cause: a condition for its victims, or a blessing for the hero and his
// friends.
struct SkillStatus {
  SkillStatus() = default;
  explicit SkillStatus(const TableDataSkillLevelUp& skill);
  bool IsCondition() const;

  std::int32_t id = 0; // 0: no status
  // `chance` is in ten-thousandths. So is `value`, except for healing. For conditions that cause damage,
  // `value` is the share of the hit's damage that the target loses each second. For healing, it is the health
  // gained each second.
  float chance = 0, value = 0;
  double seconds = 0;
};
// Gives the target the status, if its chance succeeds. The attacker's equipment strengthens conditions, and
// the target's equipment weakens them.
void Afflict(Zone& zone, std::uint32_t targetId, SkillStatus status, std::uint32_t attackerId, float damage);

// Sends the object's running buffs to a client that has just been shown the object.
void ShowBuffs(const Zone& zone, WorldClient& client, std::uint32_t objectId);
// Ends the hero's buffs of less than a minute, which he doesn't take along to another place.
void EndShortBuffs(Hero& hero);
// Sends the hero's buffs to his client, which forgets them when its scene changes.
void SendBuffs(WorldService& world, WorldClient& client);

} // namespace practice
