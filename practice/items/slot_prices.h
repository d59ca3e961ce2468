#pragma once
#include "practice/world/trade.h"

namespace practice {

enum class SlotKind { Option = 1, Gem };
// Returns the price of the next slot for a piece that has `count` of them. Returns `nullopt` if its kind
// can't have any. In the edition KW, sockets cost soul stones.
std::optional<ItemAmount> PriceOfNext(SlotKind kind, const CSPACKET_EQUIPITEMINFO& piece, std::size_t count,
                                      bool isKw);

} // namespace practice
