#pragma once
#include "engine/scene/scene.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

// Creates a town's manager that creates no heroes and connects to nothing. For code that only asks it.
inline WorldMapLobby& IdleTown(Ref<WorldMap_PC_LobbyController> hero = {}) {
  SceneObject& object = NewObject("Town");
  object.SetActive(false);
  auto& town = object.Add<WorldMapLobby>();
  WorldMapLobby::instance = town;
  if (hero) {
    hero->isLocalPlayer = true;
    town.dic_players[town.localUserObjectID] = hero;
  }
  return town;
}
