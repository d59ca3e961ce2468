#pragma once
#include <cstdint>

// Whether the hero's level lets him trade with other players.
bool IsMarketUnlockLevel();
// The market at the kind of that item.
void OpenMarketFor(std::int32_t itemId);
