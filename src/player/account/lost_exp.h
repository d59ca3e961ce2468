#pragma once
#include <cstdint>

#include "engine/base/date.h"
#include "tables/rows/kinds/restore_prices.h"

struct Receive_Hero_LostExp_Info;

// Experience that the hero has lost by dying. The player can restore it until a certain hour of the game's
// day. ThisHero().Of<LostExp>() has that of the current hero.
class LostExp {
 public:
  void Take(const Receive_Hero_LostExp_Info& info);
  void Restore(std::int64_t restored);

  std::int64_t Amount() const;
  bool IsLastHour() const;
  int UsedFree() const { return usedFree; }
  int MaxFree() const { return maxFree; }
  // Returns the prices for the hero's present level.
  RestorePrices Prices() const;

 private:
  std::int64_t amount = 0;
  int usedFree = 0, maxFree = 0;
  DateTime end;
};
