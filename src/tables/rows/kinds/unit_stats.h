#pragma once
#include <cstdint>

// The stats of a fighting unit.
struct UnitStats {
  float minAttackDamage = 0, maxAttackDamage = 0;
  float criticalChance = 0, minCriticalDamage = 0, maxCriticalDamage = 0;
  float attackSpeed = 0, moveSpeed = 0;
  float defencePoint = 0;
  float healthPoint = 0, manaPoint = 0, staminaPoint = 0;
  float around_checktime = 0; // seconds between a monster's searches for a target
};

// An orb that a monster can drop.
struct DropOrbInfo {
  std::int32_t orbType() const;
  std::int32_t power() const;

  std::int32_t id = 0;
  float chance = 0; // in ten-thousandths
};
