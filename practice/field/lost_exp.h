#pragma once
#include "practice/world/trade.h"

namespace practice {

// Additional price of a revival on the spot, which gives back the experience that the death has cost.
ItemAmount PriceOfLostExp(const WorldService& world, Hero& hero);
void GiveBackLostExp(WorldService& world, WorldClient& client);

} // namespace practice
