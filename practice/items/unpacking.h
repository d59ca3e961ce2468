#pragma once
#include "practice/world/trade.h"

namespace practice {

// What a box, package or the like holds. Of the contents that share a group, it is one at random.
std::vector<Goods> ContentsOf(std::uint32_t box);

} // namespace practice
