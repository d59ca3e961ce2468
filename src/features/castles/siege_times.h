#pragma once
#include "core/helpers/check_date_time_range.h"

struct Receive_CastleAuctionBasicInfo;
struct Receive_CastleWarApplicationBasicInfo;

// Returns when the player's guild can enter a besieged castle, as the server has last sent it. Returns an
// empty range before the guild's part in that siege is certain.
CheckDateTimeRange::Range SiegeTimes();
// Requests the times if they aren't known, have passed, or may have changed. May be called often.
void UpdateSiegeTimes();
void ForgetSiegeTimes(); // call this when a castle has a new holder
// Store the times. Return false if UpdateSiegeTimes() has requested them, so that no window has to open.
bool KeepSiegeTimes(const Receive_CastleAuctionBasicInfo& auction);
bool KeepSiegeTimes(const Receive_CastleWarApplicationBasicInfo& applications);
