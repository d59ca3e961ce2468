#pragma once
#include <cstdint>
#include <memory>

#include "player/stats/attribute_data.h"

// An orb that a monster can drop.
struct DropOrbInfo {
  DropOrbInfo(std::int32_t orbID, float orbChance) { Initialize(orbID, orbChance); }
  void Initialize(std::int32_t orbID, float orbChance);

  std::int32_t id = 0;
  std::int32_t orbType = 0;
  std::int32_t power = 0;
  float chance = 0; // in ten-thousandths
};

using OrbMap = OrderedMap<std::int32_t, DropOrbInfo>;

// The stats of a fighting unit. A copy, a sum and a multiple share the three maps and leave the rates at 0.
struct Status_Info {
  Status_Info() = default;
  Status_Info(const Status_Info& other);
  Status_Info(Status_Info&&) = default;
  Status_Info& operator=(const Status_Info& other) { return *this = Status_Info(other); }
  Status_Info& operator=(Status_Info&&) = default;

  // With the maps of the second.

  std::int32_t id = 0;
  float minAttackDamage = 0, maxAttackDamage = 0;
  float criticalChance = 0, minCriticalDamage = 0, maxCriticalDamage = 0;
  float attackSpeed = 0, moveSpeed = 0;
  float defencePoint = 0;
  float healthPoint = 0, manaPoint = 0, staminaPoint = 0;
  float around_checktime = 0; // seconds between a monster's looks for a target

  float resistRate_stun = 0, resistRate_slow = 0, resistRate_poison = 0;
  float resistRate_bleed = 0, resistRate_freeze = 0;
  float avoidRate = 0, reflectRate = 0, immuneRate = 0;
  float attackDamage_addRate = 0, defencePoint_addRate = 0, attackSpeed_addRate = 0, moveSpeed_addRate = 0;

  std::shared_ptr<OrbMap> dic_orb = std::make_shared<OrbMap>();
  std::shared_ptr<AttributeMap> attributeData = std::make_shared<AttributeMap>();
  std::shared_ptr<ConditionMap> conditionData = std::make_shared<ConditionMap>();
};
