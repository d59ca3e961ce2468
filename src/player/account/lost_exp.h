#pragma once
#include <cstdint>

#include "engine/base/date.h"
#include "tables/rows/kinds/restore_prices.h"

struct Receive_Hero_LostExp_Info;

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
