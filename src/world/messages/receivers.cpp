/*
 * Finds the objects that messages act on by testing which scene's manager exists. The field goes
 * first: while its manager exists, the player's own town hero counts as absent, and WorldHero
 * turns to the field. Lookups by ID in the town test only for the lobby. Two hooks give the
 * connection code access to the same hero.
 */
#include "world/messages/receivers.h"

#include "net/connection_hooks.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

Ref<WorldMap_PC_LobbyController> TownHero() {
  const bool isTown = WorldMapLobby::instance && !WorldMap_FieldManager::instance;
  return isTown ? WorldMapLobby::instance->GetLocalPlayerController() : nullptr;
}

Ref<WorldMap_PC_LobbyController> TownHero(std::uint32_t objectID) {
  return WorldMapLobby::instance ? WorldMapLobby::instance->GetPlayerInfo(objectID) : nullptr;
}

Ref<WorldMap_PC_Controller> FieldHero() {
  return WorldMap_FieldManager::instance ? WorldMap_FieldManager::instance->GetLocalPlayerController()
                                         : nullptr;
}

namespace {

const DefineHook ownHero(OwnOnlineHero, []() -> OnlineHero* { return WorldHero(); });

// A hero counts as missing only where one is expected; outside towns and fields his absence is
// normal.
const DefineHook missingHero(IsHeroMissing, [] {
  const bool isAwaited = WorldMapLobby::instance || WorldMap_FieldManager::instance;
  return isAwaited && !WorldHero();
});

} // namespace

CommonHero* WorldHero() {
  if (const auto hero = TownHero()) return hero.Get();
  return FieldHero().Get();
}

Ref<WorldMap_PlayerManager> FieldPlayers() {
  return WorldMap_FieldManager::instance ? WorldMap_FieldManager::instance->GetPlayerManager() : nullptr;
}

Ref<SceneObject> PlayerObject(std::uint32_t objectID) {
  // Once the field's players exist, their answer is final, even if it is null.
  if (const auto players = FieldPlayers()) return players->GetPlayerTransform(objectID);
  return WorldMapLobby::instance ? WorldMapLobby::instance->GetPlayerPosition(objectID) : nullptr;
}
