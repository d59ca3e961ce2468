#pragma once

struct TableDataEventMissionLimitShop;

// An offer starts once on each device, which keeps the time at which it ends.
bool HasOfferStarted(const TableDataEventMissionLimitShop& offer);
void StartOffer(const TableDataEventMissionLimitShop& offer);
