#pragma once
#include <cstdint>
#include <map>

#include "practice/memory/state_codec.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/kinds/wealth_type.h"

namespace practice {

// A hero's currencies. The row of each currency has its first amount and its limit.
class Purse {
 public:
  static bool IsCurrency(std::int32_t id);

  std::uint64_t Amount(WealthType currency) const;
  std::uint64_t RoomFor(WealthType currency) const; // the amount until the limit
  // Adds as much as the limit allows. The record contains the amount that was added.
  CSPACKET_WEALTHINFO Add(WealthType currency, std::uint64_t amount);
  // Returns false and takes nothing if there isn't enough.
  bool Spend(WealthType currency, std::uint64_t amount);
  // Adds what a player might have saved until a high level.
  void Fill();

  void Layout(StateCodec& io) { io(amounts); }

 private:
  std::map<WealthType, std::uint64_t> amounts;
};

} // namespace practice
