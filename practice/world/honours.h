#pragma once
#include "practice/world_service.h"

namespace practice {

// What the castle of his guild, his ranks and his tier in the arena give a player's heroes, as all that
// stands now.
void Honour(WorldService& world, WorldGuest& guest);

} // namespace practice
