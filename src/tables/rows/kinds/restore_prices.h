#pragma once
#include <cstdint>
#include <functional>

// What it takes to win lost experience back: all of it for gold or crystals, a part of it for nothing or for
// an item. `variable` tells a tuning value, 0 for none; `levelNeed` is what the hero's level needs.
struct RestorePrices {
  RestorePrices(std::int64_t lost, int level, std::int64_t levelNeed,
                const std::function<std::int32_t(std::int32_t id)>& variable);

  std::int64_t freeExp = 0, itemExp = 0, gold = 0, crystals = 0;
};
