#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns true if the portal ends at the lair of a boss whom the player wouldn't meet there now. Call this
// before you take the price of a journey. A boss who only visits the field stays until a player who sets out
// now has had time to find him.
bool LeadsToEmptyLair(WorldService& world, const Player& player, std::int32_t portalId);

} // namespace practice
