#pragma once
#include "practice/world/trade.h"

namespace practice {

// Returns when the present season of events began. All events run for thirty days and then start again.
DateTime BeginOfSeason(WorldService& world);

// Counts a purchase for the events about purchases. `price` is empty if the player paid with real money.
void CountPurchase(WorldService& world, Player& player, const std::vector<ItemAmount>& price);
// Counts crystals that the player has spent, on whatever.
void CountSpending(WorldService& world, Player& player, std::uint64_t amount);
// Call this when crystals have passed from one player to another, with a negative number for the one who
// paid. They count neither as spent nor as earned.
void NoteTransfer(Hero& hero, std::int64_t crystals);
std::uint32_t DaysOfAttendance(Player& player); // in total, not in a row

} // namespace practice
