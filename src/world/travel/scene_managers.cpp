// Finds the player's hero and some managers in any kind of scene.
#include "core/global_util.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"

namespace {

// Tells whether the hero exists, by the kind of scene loaded. Towns, fields and the private lobby
// look for his controller. Other scenes, such as a dungeon, report true without looking.
const DefineHook hero(GlobalUtil::IsCreateLocalPlayer, [] {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (IsTown(scene)) return TownHero() != nullptr;
  if (scene == E_SceneType::FIELD) return FieldHero() != nullptr;
  return scene != E_SceneType::PRIVATELOBBY || (Lobby::instance && Lobby::instance->GetPCController());
});

const DefineHook heroPosition(GlobalUtil::HeroPosition, CommonMethod::GetLocalPlayerPosition);

} // namespace

Ref<VehicleManager> GlobalUtil::GetVehicleManager() {
  return GetVehicleManager(GetApplicationLoaded_SceneType());
}

// The manager belongs to the town or the field. The result is empty in other scenes, and also
// while the owner of the scene doesn't exist yet, so callers have to check it.
Ref<VehicleManager> GlobalUtil::GetVehicleManager(E_SceneType scene) {
  if (IsTown(scene) && WorldMapLobby::instance) return WorldMapLobby::instance->vehicleManager;
  if (scene == E_SceneType::FIELD && WorldMap_FieldManager::instance)
    return WorldMap_FieldManager::instance->vehicleManager;
  return {};
}

std::shared_ptr<WorldMap_NickNameManager> GlobalUtil::GetNickNameManager() {
  using enum E_SceneType;
  const E_SceneType scene = GetApplicationLoaded_SceneType();
  if (IsTown(scene)) return WorldMapLobby::instance ? WorldMapLobby::instance->nickNameManager : nullptr;
  // Dungeons and guild raids use the field manager's name tags too, although GetVehicleManager
  // gives them no vehicles. The result is null if that manager is missing.
  const bool isField = scene == FIELD || scene == DUNGEON || scene == GUILD_RAID;
  return isField && WorldMap_FieldManager::instance ? WorldMap_FieldManager::instance->nickNameMgr : nullptr;
}
