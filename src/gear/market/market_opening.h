#pragma once
#include <cstdint>

// Returns true if the hero's level allows trading with other players.
bool IsMarketUnlockLevel();
// Opens the market at the category of that item.
void OpenMarketFor(std::int32_t itemId);
