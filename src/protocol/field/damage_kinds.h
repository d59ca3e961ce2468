#pragma once
#include <cstdint>

// The flags of the damage type in a message of the server. A hit that is COOLING shortens the cooldowns of
// the attacker's skills.
enum class HpType : std::int32_t {
  HEALTH = 0,
  SHIELD = 1,
  IMMUNE = 2,
  CRITICAL = 16,
  IMMUNE_DAMAGE = 32,
  COOLING = 64
};
inline constexpr float secondsSavedByHit = 1;
inline constexpr int slotsThatHitsCool = 3; // the first skill buttons

// The kinds of damage over time.
enum class E_DAMAGE_TPYE : std::int32_t { BLEEDING = 2, POSION, ELETRIC, FREEZE };
