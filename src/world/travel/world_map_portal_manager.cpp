/*
 * Moves the player through portals and back to the lobbies. RegionPortal and Warp resolve a portal
 * index to the scene row of its arrival portal, do nothing if there is none, and otherwise save
 * the area and load the scene through Enter. Initialize registers the portals of a scene and uses
 * an index to find the start position. GetLastRegion serves the way back: it maps a kind of lobby
 * to a scene name, and in doing so also updates the noted lobby.
 */
#include "world/travel/world_map_portal_manager.h"

#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/settings/present_region.h"
#include "engine/host/store.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/ui_common.h"
#include "world/field/world_map_field_manager.h"
#include "world/travel/portal_trigger.h"

COMPONENT(WorldMap_PortalManager);

namespace {

using Portals = WorldMap_PortalManager;

constexpr std::string_view noArrivalScene = "Not Found Arrival Portal Scene";

// Null has two causes: a missing arrival portal, which isn't logged here, or a missing scene row,
// which is logged with the caller's complaint.
const TableDataSceneInfo* ArrivalScene(int portalIndex, std::string_view complaint) {
  const auto* arrival = Portals::GetArrivalPortalData(portalIndex);
  if (!arrival) return nullptr;
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(arrival->sceneNum);
  if (!scene) LogMgr::LogWarning(LogEnum::Default, "{}. Scene Number = {}", complaint, arrival->sceneNum);
  return scene;
}

void SaveArea(int portalIndex, const TableDataSceneInfo& scene) {
  WorldMap_Area::SaveWorldMapAreaIndex(scene.regionCode, Portals::GetOutPortalPosition(portalIndex));
  WorldMap_Area::SaveWorldMapSceneNumber(scene.reference_id);
}

void SetSceneOfConnection(const TableDataSceneInfo& scene) {
  const auto type = static_cast<E_SceneType>(scene.sceneType);
  // Passes true for a scene that is neither field nor dungeon, and false for these two. Without a
  // connection there is nobody to tell.
  if (const auto connection = WorldMap_PacketManager::instance)
    connection->ChangeWorldMapScene(type != E_SceneType::FIELD && type != E_SceneType::DUNGEON);
}

void Enter(int portalIndex, const TableDataSceneInfo& scene) {
  // The portal and the region are stored before the load starts, so both are in place when the new
  // scene reads them.
  Store().SetInt(Portals::portalKey, portalIndex);
  SetPresentRegion(scene.regionCode);
  CommonMethod::LoadLevel(scene.sceneName, true);
}

void NoteLobby(const std::string& scene, UI_LOBBY_TYPE type) {
  UserInfo::instance().beforeLobbyName = scene;
  if (UI_Common::instance) UI_Common::instance->curLobbyType = type;
}

std::string LoadLobby(std::string scene, UI_LOBBY_TYPE type) {
  CommonMethod::LoadLevel(scene, false);
  NoteLobby(scene, type);
  return scene;
}

std::string SharedSceneOf(std::int32_t region) {
  const std::string town(SceneName::WORLDMAP_LOBBY);
  const auto* scene = TableManager::instance->GetRegionScene(region);
  // A region without a scene row doesn't count as a field, so the connection gets true and the
  // town's name is returned.
  const bool isField = scene && static_cast<E_SceneType>(scene->sceneType) == E_SceneType::FIELD;
  // Adds the packet manager if it doesn't exist yet, unlike SetSceneOfConnection, which skips the
  // step then.
  NetworkManager::instance().Object().GetOrAdd<WorldMap_PacketManager>().ChangeWorldMapScene(!isField);
  // The town is noted as the last lobby even if the returned scene is a field.
  NoteLobby(town, UI_LOBBY_TYPE::MMO);
  if (isField) return Portals::GetFieldSceneName();
  return scene ? scene->sceneName : town;
}

} // namespace

void WorldMap_PortalManager::Describe(Kind<WorldMap_PortalManager>& kind) {
  kind.Member("isPrivateLobby", &WorldMap_PortalManager::isPrivateLobby);
}

void WorldMap_PortalManager::Initialize(int index) {
  instance = *this;
  // If two portals share an index, try_emplace keeps the first and ignores the other.
  for (const auto& portal : Object().GetAllBelow<PortalTrigger>())
    dic_portal.try_emplace(portal->portalIndex, portal);

  // In a field without a connection, the field's own start point counts and the index is ignored.
  // If that point is missing too, startPosition keeps its value.
  if (const auto field = WorldMap_FieldManager::instance; field && !WorldMap_PacketManager::instance) {
    if (field->startPoint) startPosition = field->startPoint->Position();
  } else if (GetArrivalPortalData(index)) {
    startPosition = GetDeparturePortalData(index)->endPos;
  }
}

Ref<PortalTrigger> WorldMap_PortalManager::IsPortalTriggerStay() const {
  for (const auto& [index, portal] : dic_portal) {
    // Portals that are gone or hidden are passed over, and the first one that matches wins.
    if (portal && portal->Object().Shown() && portal->IsTriggerStay()) return portal;
  }
  return {};
}

E_SceneType WorldMap_PortalManager::IsInPortalCollider() const {
  const auto portal = IsPortalTriggerStay();
  // This is more than a query: it calls TriggerStart on the portal that was found. NONE means that
  // no portal was.
  return portal ? portal->TriggerStart(true) : E_SceneType::NONE;
}

void WorldMap_PortalManager::RegionPortal(const Receive_PortalWarp& portalWarp, WorldMap_CM_Protocol) {
  const auto* scene = ArrivalScene(portalWarp.portalIndex, noArrivalScene);
  if (!scene) return;
  SaveArea(portalWarp.portalIndex, *scene);
  SetSceneOfConnection(*scene);
  Enter(portalWarp.portalIndex, *scene);
}

void WorldMap_PortalManager::Warp(int index) const {
  const auto* scene = ArrivalScene(index, "Not Found Scene Info");
  if (!scene) return;
  if (const auto connection = WorldMap_PacketManager::instance; connection && CheckRegionTrans(index)) {
    // The scene has been resolved by now, so an unknown portal doesn't cost the connection. The
    // address is set before the reconnect, so that the new connection can use it.
    NetworkManager::instance().SetWorldServer(ip, port);
    connection->DisconnectAndConnect();
  }
  SaveArea(index, *scene);
  Enter(index, *scene);
}

void WorldMap_PortalManager::ReturnToMMOLobby() {
  // For SharedWorld, GetLastRegion only names the scene, so the load below is the only one.
  const std::string scene = GetLastRegion(SharedWorld, PresentRegion());
  LogMgr::Log(LogEnum::Default, "ReturnToMMOLobby{0}", scene);
  CommonMethod::LoadLevel(scene, true);
}

// The cases differ in effect: the private and the guild lobby are already loaded when this
// returns, while for SharedWorld the caller has to load the returned scene. An empty string means
// that the index, 0 or an unknown one, leads nowhere, and nothing is loaded.
std::string WorldMap_PortalManager::GetLastRegion(int index, std::int32_t baseRegion) {
  switch (index) {
    case PrivateLobby:
      return LoadLobby(std::string(SceneName::LOBBY), UI_LOBBY_TYPE::PRIVATE);
    case GuildLobby:
      return LoadLobby(std::string(SceneName::GUILDLOBBY), UI_LOBBY_TYPE::GUILD);
    case SharedWorld:
      return SharedSceneOf(baseRegion);
    case 0:
      LogMgr::LogWarning(LogEnum::Default, "====== ERRER : LastRegion = NONE ======");
      return "";
    default:
      LogMgr::LogWarning(LogEnum::Default,
                         "====== ERRER : LastRegion = default. RegionType {0} ======", index);
      return "";
  }
}
