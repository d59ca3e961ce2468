// Lookups in the tables of portals.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/host/store.h"
#include "player/place/world_map_area.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/travel/point_info.h"
#include "world/travel/world_map_portal_manager.h"

namespace {

using Portals = WorldMap_PortalManager;

// Uses the table manager without a test. That holds because GetArrivalPortalData calls it only
// with a row that came from there.
const TableDataPortal* TargetOf(const TableDataPortal& portal) {
  const auto* target = TableManager::instance->tableDataPortal.GetData(portal.targetPortalIndex);
  if (!target) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Next Portal. Portal Index = {0}",
                       portal.targetPortalIndex);
  }
  return target;
}

// Chooses the side for the functions below: true reads the portal's own row, false the row of the
// portal it leads to.
const TableDataPortal* RowOf(int portalIndex, bool isDeparture) {
  return isDeparture ? Portals::GetDeparturePortalData(portalIndex)
                     : Portals::GetArrivalPortalData(portalIndex);
}

// Returns null if either the portal or its scene has no row. A portal row proves that the table
// manager exists, so it isn't tested again.
const TableDataSceneInfo* SceneOf(int portalIndex, bool isDeparture) {
  const auto* portal = RowOf(portalIndex, isDeparture);
  if (!portal) return nullptr;
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(portal->sceneNum);
  if (!scene) {
    LogMgr::LogWarning(LogEnum::Default,
                       "Not Found Portal Scene Info. Portal Index = {0}, Scene Number = {1}", portalIndex,
                       portal->sceneNum);
  }
  return scene;
}

// Starts from the portal index kept in the store under `portalKey`, not from an argument.
const TableDataPortal* RowUsedLast(bool isDeparture) {
  const int index = Store().GetInt(Portals::portalKey);
  const auto* portal = RowOf(index, isDeparture);
  if (!portal && index != 0) // index 0: the hero hasn't come by a portal
    LogMgr::LogWarning(LogEnum::Default, "Not Found Arrival Portal Data");
  return portal;
}

} // namespace

// The other lookups by index go through here, so this is where a missing table manager is caught
// and becomes a null row.
const TableDataPortal* WorldMap_PortalManager::GetDeparturePortalData(int portalIndex) {
  const auto* portal =
      TableManager::instance ? TableManager::instance->tableDataPortal.GetData(portalIndex) : nullptr;
  if (!portal && portalIndex != 0) // index 0: the hero hasn't come by a portal
    LogMgr::LogWarning(LogEnum::Default, "Not Found Current Portal. Portal Index = {0}", portalIndex);
  return portal;
}

// Falls back to the portal's own row if the target has none, so the result is null only if the
// portal itself is unknown. ChangeScene recognises the fallback by comparing the two pointers.
const TableDataPortal* WorldMap_PortalManager::GetArrivalPortalData(int portalIndex) {
  const auto* departure = GetDeparturePortalData(portalIndex);
  const auto* arrival = departure ? TargetOf(*departure) : nullptr;
  return arrival ? arrival : departure;
}

Vec3 WorldMap_PortalManager::GetOutPortalPosition(int portalIndex) {
  const auto* portal = GetDeparturePortalData(portalIndex);
  return portal ? GlobalUtil::GetWorldPosition(portal->endPos.x, portal->endPos.y, portal->endPos.z)
                : Vec3(0);
}

// The table counts areas from 1 and callers count from 0: `portalArea` 3 gives 2. Both 0 in the
// table and an unknown portal give 0.
int WorldMap_PortalManager::GetOutPortalArea(int portalIndex, bool isDepartureInfo) {
  const auto* portal = RowOf(portalIndex, isDepartureInfo);
  return portal ? std::max(portal->portalArea - 1, 0) : 0;
}

bool WorldMap_PortalManager::LeadsToScene(int portalIndex) {
  return SceneOf(portalIndex, false) != nullptr;
}

// If both rows are the same, comparing their scenes would always say "no change". The scene number
// from WorldMap_Area is then compared instead.
bool WorldMap_PortalManager::ChangeScene(int portalIndex) {
  const auto* arrival = GetArrivalPortalData(portalIndex);
  if (!arrival) return false;
  const auto* departure = GetDeparturePortalData(portalIndex);
  return arrival->sceneNum !=
         (arrival == departure ? WorldMap_Area::LoadWorldMapSceneNumber() : departure->sceneNum);
}

bool WorldMap_PortalManager::CheckRegionTrans(int portalIndex) {
  const auto* portal = GetDeparturePortalData(portalIndex);
  return portal && portal->regionTrans != 0;
}

E_SceneType WorldMap_PortalManager::GetPortalSceneType(int portalIndex, bool isDepartureInfo) {
  const auto* scene = SceneOf(portalIndex, isDepartureInfo);
  return scene ? static_cast<E_SceneType>(scene->sceneType) : E_SceneType::NONE;
}

// -1 stands for "no scene", whether the portal or the scene row is missing.
std::int32_t WorldMap_PortalManager::GetResion_PortalDest(int portalIndex, bool isDepartureInfo) {
  const auto* scene = SceneOf(portalIndex, isDepartureInfo);
  return scene ? scene->regionCode : -1;
}

std::string WorldMap_PortalManager::GetAreaName_DestPortalArea(int startPortalID) {
  const auto* scene = SceneOf(startPortalID, false);
  return scene && !scene->localizeName.empty() ? Text(scene->localizeName) : "";
}

// Gives the scene at the far side of the portal last used. An empty string means that no portal
// was used or that a row is missing.
std::string WorldMap_PortalManager::GetFieldSceneName() {
  const auto* portal = RowUsedLast(false);
  if (!portal) return "";
  if (const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(portal->sceneNum))
    return scene->sceneName;
  LogMgr::LogWarning(LogEnum::Default, "Not Found Arrival Scene Info Data");
  return "";
}

// With true the number is that of the scene the hero left, with false that of the scene he
// reached; -1 if there is no row.
int WorldMap_PortalManager::GetFieldSceneNumber(bool stcurrentportaldata) {
  const auto* portal = RowUsedLast(stcurrentportaldata);
  return portal ? portal->sceneNum : -1;
}

bool WorldMap_PortalManager::GetIsDungeon(int portalIndex, bool isDepartureInfo) {
  const auto* portal = RowOf(portalIndex, isDepartureInfo);
  return portal && portal->dungeonID > 0;
}

// Searches the rows one by one for the dungeon that loads this scene. The first match wins, and -1
// means that the scene belongs to no dungeon.
std::int32_t WorldMap_PortalManager::GetDungeonID(int sceneRefID) {
  for (const auto* dungeon : TableManager::instance->tableDataWorldRaidDungeon.GetDatas()) {
    if (dungeon->loadmapID == sceneRefID) return dungeon->degeonID;
  }
  return -1;
}

// Goes from portal to scene to dungeon. -1 covers a failure at any of these steps, and
// PortalTrigger::IsDungeonOpen relies on it being negative.
std::int32_t WorldMap_PortalManager::GetDungeonID_PortalIndex(int portalIndex, bool isDepartureInfo) {
  const auto* scene = SceneOf(portalIndex, isDepartureInfo);
  return scene ? GetDungeonID(scene->reference_id) : -1;
}

// Returns the dungeon of the first portal in table order that departs from the region and has one.
// Further dungeons of the region are not reported.
std::int32_t WorldMap_PortalManager::GetRegionIncludeDungeon(std::int32_t regionCode) {
  if (!TableManager::instance) return -1;
  for (const auto* portal : TableManager::instance->tableDataPortal.GetDatas()) {
    if (portal->departure_region == regionCode && portal->dungeonID > 0) return portal->dungeonID;
  }
  return -1;
}

// Collects positions of one kind of portal within one scene, area and region. The list is empty if
// nothing fits.
std::vector<Vec3> WorldMap_PortalManager::GetRegionTypePos(std::int32_t regionCode, int sceneTotalID,
                                                           int zoneArea, PathType ePathType) {
  // In the field `zoneArea` counts from 0 but the table from 1, so area 2 is looked up as 3. In
  // other scenes the number is used as it is.
  const int zone = zoneArea + (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD ? 1 : 0);
  const bool toDungeons =
      ePathType == PathType::PORTAL_FIELD_RAID || ePathType == PathType::PORTAL_FIELD_DUNGEON;
  std::vector<Vec3> positions;
  for (const auto* portal : TableManager::instance->tableDataPortal.GetDatas()) {
    if (portal->sceneNum != sceneTotalID || portal->portalArea != zone) continue;
    if (PathType{portal->pathfind_Category} != ePathType) continue;
    // A waypoint is filed under the region of its arrival and stands at `endPos`. The other kinds
    // go by the departure region and `startPos`, and a portal with a dungeon is left out unless a
    // dungeon kind was asked for.
    if (ePathType == PathType::WAYPOINT) {
      if (portal->arrival_region == regionCode) positions.push_back(portal->endPos);
    } else if (portal->departure_region == regionCode && (toDungeons || portal->dungeonID == 0)) {
      positions.push_back(portal->startPos);
    }
  }
  return positions;
}
