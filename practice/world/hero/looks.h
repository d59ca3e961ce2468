#pragma once
#include "practice/world_service.h"

namespace practice {

void Dismount(WorldService& world, WorldClient& client, Place& place);
// Notifies all clients in the place of what this client's hero wears.
void ShowShape(WorldService& world, WorldClient& client);
// Call this when a hero wears other equipment, or when that has become stronger. Notifies the hero's client
// and all that see him.
void ShowEquipment(WorldService& world, WorldClient& client);

} // namespace practice
