#pragma once
#include "practice/world/trade.h"

namespace practice {

// When the events of the board began: all run for thirty days, and then anew.
DateTime BeginOfSeason(WorldService& world);

// For the events that ask for purchases. Nothing is priced that was paid for with real money.
void CountPurchase(WorldService& world, Player& player, const std::vector<Goods>& price);
std::uint32_t DaysOfAttendance(Player& player); // in all

} // namespace practice
