#pragma once
#include "practice/world_service.h"

namespace practice {

// What the hero has lost can be had back for some days.
void KeepLost(WorldService& world, WorldGuest& guest, const CSPACKET_EQUIPITEMINFO& piece);

} // namespace practice
