#pragma once
#include <cstdint>

#include "engine/component.h"

template <class T>
class Kind;

// What a fighter is and has.
class UnitData : public Component {
 public:
  static void Describe(Kind<UnitData>&) {}

  std::int32_t unitId = 0;
  std::int32_t jobStep = 1;
};
