#pragma once
#include <cstdint>

// The values of monster_type in a stage's monster table; any other is a soldier.
struct StageRowType {
  static constexpr std::int32_t boss = 2, gadget = 3;
};
