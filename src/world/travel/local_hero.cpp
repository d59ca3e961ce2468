/*
 * Tells triggers whose collider has entered them: one function goes by the tag alone, the others
 * find the hero's component and compare its id with the player's own in the running scene.
 */
#include "world/travel/local_hero.h"

#include "engine/physics/collider.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

bool IsTaggedPlayer(const Collider& collider) {
  return collider.Object().tag == "Player";
}

Ref<WorldMap_PC_Controller> LocalFieldHero(const Collider& collider) {
  const auto hero = collider.Object().Get<WorldMap_PC_Controller>();
  const auto field = WorldMap_FieldManager::instance;
  // Without a field manager the result is null.
  return hero && field && field->CheckLocalPlayer(hero->objectID) ? hero : nullptr;
}

Ref<WorldMap_PC_LobbyController> LocalTownHero(const Collider& collider) {
  const auto hero = collider.Object().Get<WorldMap_PC_LobbyController>();
  const auto town = WorldMapLobby::instance;
  return hero && town && town->CheckLocalPlayer(hero->objectID) ? hero : nullptr;
}
