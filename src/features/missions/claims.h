#pragma once
#include "net/ask_once.h"

// Rewards of missions, achievements and events are claimed one at a time, because each opens a popup.
bool IsClaiming();
void ClaimMission(std::int32_t id);
// Requests the missions again if the answer was lost, since the server may have given the reward.
void ReadMissionsIfLost(AskFailure failure);
template <std::derived_from<RequestPacket> Request>
bool Claim(Request request) {
  return !IsClaiming() && AskOnce(std::move(request), {.answered = Nothing, .otherwise = ReadMissionsIfLost});
}
