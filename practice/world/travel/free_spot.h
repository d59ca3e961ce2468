#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns the spot, or one a step beside it if another player's hero stands there.
vector2 FreeSpot(WorldService& world, const Player& comer, std::int32_t region, vector2 spot);
// Returns the spot, or one in front of the gate if the spot is inside it. The gate would ask a hero who
// enters the world there, and his quests would wait for the answer.
vector2 OutsideGates(std::int32_t region, vector2 spot);

} // namespace practice
