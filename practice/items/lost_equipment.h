#pragma once
#include "practice/world_service.h"

namespace practice {

// Stores a piece that the hero has lost. He can get it back for some days.
void KeepLost(WorldService& world, WorldClient& client, const CSPACKET_EQUIPITEMINFO& piece);

} // namespace practice
