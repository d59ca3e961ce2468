#pragma once
#include <cstdint>
#include <vector>

struct TableDataEventMissionLimitShop;

constexpr std::int32_t limitedPackages = 35; // the category of the shop whose goods offers name

// An offer starts once on each device, which keeps the time at which it ends.
bool HasOfferStarted(const TableDataEventMissionLimitShop& offer);
double SecondsLeftOf(const TableDataEventMissionLimitShop& offer); // 0 before it starts and after it ends
void StartOffer(const TableDataEventMissionLimitShop& offer);
// Its time runs, or it has none and the player has reached its level.
bool IsOfferOpen(const TableDataEventMissionLimitShop& offer);

// What a group offers: of its offers the first that can still be bought. None when all are.
const TableDataEventMissionLimitShop* OfferOf(std::int32_t group);
// One of each group that is open, in the order of the groups.
std::vector<const TableDataEventMissionLimitShop*> OpenOffers();
