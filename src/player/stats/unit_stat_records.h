/*
 * Holds the stats of one monster: the base values from UnitStats, rates that change during a
 * fight, and three maps behind shared pointers. Copying and moving differ, so choose between them
 * with care.
 */
#pragma once
#include <cstdint>
#include <memory>

#include "player/stats/attribute_data.h"
#include "tables/rows/kinds/unit_stats.h"

using OrbMap = OrderedMap<std::int32_t, DropOrbInfo>;

// Stats of a monster in a fight. A copy shares the three maps, and its rates are 0.
struct Status_Info : UnitStats {
  Status_Info() = default;
  Status_Info(const Status_Info& other)
      : UnitStats(other),
        dic_orb(other.dic_orb),
        attributeData(other.attributeData),
        conditionData(other.conditionData) {}
  // Unlike a copy, a move keeps id and the rates. It leaves the source's map pointers null.
  Status_Info(Status_Info&&) = default;
  // Copies first, then moves the copy in. An avoidRate of 0.2 in the target thus becomes 0,
  // whatever other has, and so does id.
  Status_Info& operator=(const Status_Info& other) { return *this = Status_Info(other); }
  Status_Info& operator=(Status_Info&&) = default;

  std::int32_t id = 0;
  float resistRate_stun = 0, resistRate_slow = 0, resistRate_poison = 0;
  float resistRate_bleed = 0, resistRate_freeze = 0;
  float avoidRate = 0, reflectRate = 0, immuneRate = 0;
  float attackDamage_addRate = 0, defencePoint_addRate = 0, attackSpeed_addRate = 0, moveSpeed_addRate = 0;

  std::shared_ptr<OrbMap> dic_orb = std::make_shared<OrbMap>();
  std::shared_ptr<AttributeMap> attributeData = std::make_shared<AttributeMap>();
  std::shared_ptr<ConditionMap> conditionData = std::make_shared<ConditionMap>();
};
