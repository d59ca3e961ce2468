#pragma once
#include "practice/world_service.h"

namespace practice {

void Dismount(WorldService& world, WorldGuest& guest, Place& place);
// Tells all around what the guest's hero wears now.
void ShowShape(WorldService& world, WorldGuest& guest);

} // namespace practice
