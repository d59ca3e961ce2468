#pragma once
#include "practice/world_service.h"

// The token edition. No wallet is behind it: pieces become tokens, and change their state, when the news say
// so.
namespace practice {

// The first piece that may become one; such a piece is out of play until it is unlocked.
void MakeToken(WorldService& world, WorldGuest& guest);
void UnlockToken(WorldService& world, WorldGuest& guest);
void LockToken(WorldService& world, WorldGuest& guest);

} // namespace practice
