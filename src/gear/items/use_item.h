#pragma once
#include <cstdint>

#include "net/ask_once.h"

// Requests to use `count` of an item. Returns false and tells the player if that isn't possible, as in single
// play. `answers` names the messages with which the server answers, if the item has special ones.
bool UseItem(std::int32_t tableId, int count = 1, AskCallbacks callbacks = NoCallbacks(),
             std::vector<WorldMap_SM_Protocol> answers = {});

// Call before an item is used automatically. Tells the player if it is the last one of its kind.
void AnnounceLast(std::int32_t tableId);
