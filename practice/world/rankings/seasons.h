#pragma once
#include "practice/world_service.h"

namespace practice {

// Notifies a client that enters of seasons that have ended with a reward for its player.
void SendSeason(WorldService& world, WorldClient& client);

} // namespace practice
