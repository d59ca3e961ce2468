#pragma once
#include "practice/world/trade.h"

namespace practice {

// Returns the contents of a box. If several contents share a group, one of them is picked at random.
std::vector<ItemAmount> ContentsOf(std::uint32_t box);

// A player can open one of the boxes that monsters leave for free, then has to wait for this time.
constexpr std::uint64_t secondsToFreeOpening = 4 * 60 * 60;

} // namespace practice
