#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns true if a piece of that kind lies in the storage that all heroes of the player share.
bool IsInStorage(Player& player, std::int32_t equipment);

} // namespace practice
