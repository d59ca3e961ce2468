#pragma once
#include <cstdint>
#include <vector>

struct TableDataEventMissionLimitShop;

constexpr std::int32_t limitedPackages = 35; // category of the shop that contains the offered packages

// Returns true if the offer's time has started on this device. It starts only once, and the device stores
// when it ends.
bool HasOfferStarted(const TableDataEventMissionLimitShop& offer);
double SecondsLeftOf(const TableDataEventMissionLimitShop& offer); // 0 before the start and after the end
void StartOffer(const TableDataEventMissionLimitShop& offer);
// Returns true if the offer's time is running. An offer without a time is open if the hero has reached its
// level.
bool IsOfferOpen(const TableDataEventMissionLimitShop& offer);

// Returns the group's first offer that can still be bought, or null.
const TableDataEventMissionLimitShop* OfferOf(std::int32_t group);
// Returns one offer for each open group, in the order of the groups.
std::vector<const TableDataEventMissionLimitShop*> OpenOffers();
