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
// day. ThisHero().Of<LostExp>() is that of the hero who plays.
class LostExp {
 public:
  void Take(const Receive_Hero_LostExp_Info& info);
  void Restore(std::int64_t restored);

  std::int64_t Amount() const;
  bool IsLastHour() const;
  int UsedFree() const { return usedFree; }
  int MaxFree() const { return maxFree; }
  // For the hero as he is now.
  RestorePrices Prices() const;

 private:
  std::int64_t amount = 0;
  int usedFree = 0, maxFree = 0;
  DateTime end;
};
