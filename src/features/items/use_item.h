#pragma once
#include <cstdint>

// Asks to use so many of an item. False where that can't be done, as in single play; the player is told.
bool UseItem(std::int32_t tableId, int count = 1);
