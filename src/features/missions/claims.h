#pragma once
#include "net/ask_once.h"

// Rewards of missions, achievements and events are claimed one at a time: each brings a popup of its own.
bool IsClaiming();
void ClaimMission(std::int32_t id);
// It may have been paid all the same.
void ReadMissionsIfLost(AskFailure failure);
template <std::derived_from<RequestPacket> Request>
bool Claim(Request request) {
  return !IsClaiming() && AskOnce(std::move(request), {.answered = Nothing, .otherwise = ReadMissionsIfLost});
}
