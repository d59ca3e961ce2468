#pragma once
#include <cstdint>

// The stats of a fighting unit.
struct Status_Info {
  float minAttackDamage = 0;
  float maxAttackDamage = 0;
  float criticalChance = 0;
  float minCriticalDamage = 0;
  float maxCriticalDamage = 0;
  float attackSpeed = 0;
  float moveSpeed = 0;
  float defencePoint = 0;
  float healthPoint = 0;
  float manaPoint = 0;
  float staminaPoint = 0;
  float around_checktime = 0;
};

// An orb that a monster can drop.
struct DropOrbInfo {
  DropOrbInfo(std::int32_t orbID, float orbChance);

  std::int32_t id;
  std::int32_t orbType = 0;
  std::int32_t power = 0;
  float chance; // in ten-thousandths
};
