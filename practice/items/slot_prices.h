#pragma once
#include "practice/world/trade.h"

namespace practice {

enum class SlotKind { Option = 1, Gem };
// Of one more slot for a piece that has so many. None where its kind can't have any. The edition KW takes
// soul stones for sockets.
std::optional<Goods> PriceOfNext(SlotKind kind, const CSPACKET_EQUIPITEMINFO& piece, std::size_t count,
                                 bool isKw);

} // namespace practice
