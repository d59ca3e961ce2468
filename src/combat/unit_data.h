#pragma once
#include <cstdint>

#include "engine/component.h"

// What a fighter is and has.
class UnitData : public Component {
 public:
  std::int32_t unitId = 0;
  std::int32_t jobStep = 1;
};
