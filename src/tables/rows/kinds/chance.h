#pragma once
#include "engine/base/game_time.h"

// Tables give chances, bonuses and shares in ten-thousandths.
inline constexpr float perTenThousand = 0.0001f;

// Returns true in this many of 10000 cases.
inline bool RollChance(float tenThousandths) {
  return static_cast<float>(Random(1, 10001)) <= tenThousandths;
}
