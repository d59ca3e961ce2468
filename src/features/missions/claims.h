#pragma once
#include "net/ask_once.h"

// Rewards of missions, achievements and events are claimed one at a time: each brings a popup of its own.
bool IsClaiming();
void ClaimMission(std::int32_t id);
template <std::derived_from<RequestPacket> Request>
bool Claim(Request request) {
  return !IsClaiming() && AskOnce(std::move(request));
}
