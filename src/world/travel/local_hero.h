#pragma once
#include "engine/base/ref.h"

class Collider;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;

// What triggers ask of a collider.
bool IsTaggedPlayer(const Collider& collider);
// The player's own hero, if the collider is his.
Ref<WorldMap_PC_Controller> LocalFieldHero(const Collider& collider);
Ref<WorldMap_PC_LobbyController> LocalTownHero(const Collider& collider);
