#pragma once
#include <cstdint>
#include <functional>

// The price of restoring lost experience: all of it for gold or crystals, a part of it for free or for an
// item. `variable` returns a system value, 0 if there is none; `levelNeed` is the experience that the hero's
// level needs.
struct RestorePrices {
  RestorePrices(std::int64_t lost, int level, std::int64_t levelNeed,
                const std::function<std::int32_t(std::int32_t id)>& variable);

  std::int64_t freeExp = 0, itemExp = 0, gold = 0, crystals = 0;
};
