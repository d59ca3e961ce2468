#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns the spot, or one a step beside it if another player's hero stands there.
vector2 FreeSpot(WorldService& world, const Player& comer, std::int32_t region, vector2 spot);

} // namespace practice
