#pragma once
#include <cstdint>

#include "net/ask_once.h"

// Asks to use so many of an item. False where that can't be done, as in single play; the player is told.
// Items that the server answers in a way of their own name that.
bool UseItem(std::int32_t tableId, int count = 1, AskCallbacks callbacks = NoCallbacks(),
             std::vector<WorldMap_SM_Protocol> answers = {});
