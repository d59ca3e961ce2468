#pragma once
#include "practice/world_service.h"

namespace practice {

void Dismount(WorldService& world, WorldGuest& guest, Place& place);
// Tells all around what the guest's hero wears now.
void ShowShape(WorldService& world, WorldGuest& guest);
// What is worn, or how strong it is, has changed: to the player and to all who see the hero.
void ShowEquipment(WorldService& world, WorldGuest& guest);

} // namespace practice
