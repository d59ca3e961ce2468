#pragma once
#include "practice/world/trade.h"

namespace practice {

// Returns the contents of a box. If several contents share a group, one of them is picked at random.
std::vector<ItemAmount> ContentsOf(std::uint32_t box);

} // namespace practice
