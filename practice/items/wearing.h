#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns true if the hero can wear the piece of his bag in this set, and wears nothing else in its place.
bool HasFreePlace(const WorldService& world, Hero& hero, const CSPACKET_EQUIPITEMINFO& piece,
                  std::uint8_t set);
// Puts the piece on. Notifies the hero's client and all clients that see him.
void PutOn(WorldService& world, WorldClient& client, CSPACKET_EQUIPITEMINFO& piece, std::uint8_t set);

} // namespace practice
