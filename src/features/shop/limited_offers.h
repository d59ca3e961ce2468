#pragma once

struct TableDataEventMissionLimitShop;

// An offer starts once on each device, which keeps the time at which it ends.
bool HasOfferStarted(const TableDataEventMissionLimitShop& offer);
double SecondsLeftOf(const TableDataEventMissionLimitShop& offer); // 0 before it starts and after it ends
void StartOffer(const TableDataEventMissionLimitShop& offer);
