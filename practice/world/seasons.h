#pragma once
#include "practice/world_service.h"

namespace practice {

// Tells a client that enters which of its player's seasons have ended with a reward.
void SendSeason(WorldService& world, WorldGuest& guest);

} // namespace practice
