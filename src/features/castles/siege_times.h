#pragma once

struct Receive_CastleAuctionBasicInfo;
struct Receive_CastleWarApplicationBasicInfo;

// Times of the next siege, as the server has last sent them.
bool IsSiegeOn();
// Requests the times if they aren't known, or have passed. May be called often.
void UpdateSiegeTimes();
// Store the times. Return false if UpdateSiegeTimes() has requested them, so that no window has to open.
bool KeepSiegeTimes(const Receive_CastleAuctionBasicInfo& auction);
bool KeepSiegeTimes(const Receive_CastleWarApplicationBasicInfo& applications);
