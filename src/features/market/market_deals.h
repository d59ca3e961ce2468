#pragma once
#include "net/ask_once.h"

// When an answer is lost, the bag is told anew.
void LoadBagIfLost(AskEnd end);

// Asks, once, for what changes the bag.
template <std::derived_from<RequestPacket> Request>
bool AskForDeal(Request request) {
  return AskOnce(std::move(request), {std::nullopt, LoadBagIfLost});
}
