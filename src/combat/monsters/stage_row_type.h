#pragma once
#include <cstdint>

// Values of `monster_type` in a stage's table of monsters. All other values mean soldier.
struct StageRowType {
  static constexpr std::int32_t boss = 2, gadget = 3;
};
