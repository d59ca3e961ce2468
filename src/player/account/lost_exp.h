#pragma once
#include <cstdint>
#include <functional>

#include "engine/base/date.h"

struct Receive_Hero_LostExp_Info;

// What it takes to win lost experience back: all of it for gold or crystals, a part of it for nothing or for
// an item. `variable` tells a tuning value, 0 for none; `levelNeed` is what the hero's level needs.
struct RestorePrices {
  RestorePrices(std::int64_t lost, int level, std::int64_t levelNeed,
                const std::function<std::int32_t(std::int32_t id)>& variable);

  std::int64_t freeExp = 0, itemExp = 0, gold = 0, crystals = 0;
};

// The experience that dying has cost the hero, as long as it can be restored: until an hour of the game's
// day.
class LostExp {
 public:
  static void Take(const Receive_Hero_LostExp_Info& info);
  static void Restore(std::int64_t restored);
  static void Forget() { amount = 0; }

  static std::int64_t Amount();
  static bool IsLastHour();
  static int UsedFree() { return usedFree; }
  static int MaxFree() { return maxFree; }
  // For the hero as he is now.
  static RestorePrices Prices();

 private:
  static inline std::int64_t amount = 0;
  static inline std::int32_t heroClass = 0; // whose it is
  static inline int usedFree = 0, maxFree = 0;
  static inline DateTime end;
};
