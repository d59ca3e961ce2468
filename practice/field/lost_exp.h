#pragma once
#include "practice/world/trade.h"

namespace practice {

// What a revival in place costs more, since it gives back what dying has cost.
Goods PriceOfLostExp(const WorldService& world, Hero& hero);
void GiveBackLostExp(WorldService& world, WorldGuest& guest);

} // namespace practice
