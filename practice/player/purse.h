#pragma once
#include <cstdint>
#include <map>

#include "practice/memory/state_codec.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/kinds/wealth_type.h"

namespace practice {

// A hero's currencies. Each begins at, and never passes, what its row says.
class Purse {
 public:
  static bool IsCurrency(std::int32_t id);

  std::uint64_t Amount(WealthType currency) const;
  // Tells how much of it there was room for.
  CSPACKET_WEALTHINFO Add(WealthType currency, std::uint64_t amount);
  // False, and nothing is taken, when there isn't enough.
  bool Spend(WealthType currency, std::uint64_t amount);
  // With what a player might have saved up to a high level.
  void Fill();

  void Layout(StateCodec& io) { io(amounts); }

 private:
  std::map<WealthType, std::uint64_t> amounts;
};

} // namespace practice
