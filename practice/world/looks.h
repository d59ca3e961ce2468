#pragma once
#include "practice/world_service.h"

namespace practice {

// Tells all around what the guest's hero wears now.
void ShowShape(WorldService& world, WorldGuest& guest);

} // namespace practice
