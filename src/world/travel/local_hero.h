#pragma once
#include "engine/base/ref.h"

class Collider;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;

// Functions for triggers, about the collider that has entered them.
bool IsTaggedPlayer(const Collider& collider);
// Both functions return the player's own hero, or null if the collider doesn't belong to that hero.
Ref<WorldMap_PC_Controller> LocalFieldHero(const Collider& collider);
Ref<WorldMap_PC_LobbyController> LocalTownHero(const Collider& collider);
