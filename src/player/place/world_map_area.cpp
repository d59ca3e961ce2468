/*
 * Finds the field area at a position or by its scene's name, and follows the area's row to its
 * scene, its base map and its display name. GetFieldAreaInfo() does the search by position, and
 * the other lookups by position go through it. Apart from the plain saving and loading of two
 * numbers in the store, the functions need a TableManager. Missing rows lead to null or an empty
 * name.
 */
#include "player/place/world_map_area.h"

#include "core/helpers/log_mgr.h"
#include "core/helpers/place_text.h"
#include "engine/host/store.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr const char* sceneNumberKey = "WorldMap_Scene_Number";
constexpr const char* areaIndexKey = "WorldMap_Area_Index";

} // namespace

void WorldMap_Area::SaveWorldMapSceneNumber(int index) {
  Store().SetInt(sceneNumberKey, index);
}

int WorldMap_Area::LoadWorldMapSceneNumber() {
  return Store().GetInt(sceneNumberKey, -1);
}

void WorldMap_Area::SaveWorldMapAreaIndex(int index) {
  Store().SetInt(areaIndexKey, index);
}

void WorldMap_Area::SaveWorldMapAreaIndex(std::int32_t regionCode, const Vec3& pos) {
  // Outside of all areas, the index saved before stays as it is.
  if (const auto* area = GetFieldAreaInfo(regionCode, pos)) SaveWorldMapAreaIndex(area->reference_id);
}

int WorldMap_Area::LoadWorldMapAreaIndex() {
  return Store().GetInt(areaIndexKey, -1);
}

const TableDataFieldArea* WorldMap_Area::GetFieldAreaInfo(std::int32_t regionCode, const Vec3& pos) {
  const TableManager& tables = *TableManager::instance;
  const auto* area = tables.GetFieldAreaInfo(regionCode, pos.x, pos.y, pos.z);
  // A region without any areas is an ordinary case and gives no warning. Only a position that
  // misses the areas of a region is logged.
  if (!area && tables.GetRegionFieldArea(regionCode)) {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_Area : GetFieldAreaInfo] Not Found Field Area Info Data. Region Code = "
                       "{0}, Position = {1}",
                       regionCode, PlaceText(pos));
  }
  return area;
}

const TableDataSceneInfo* WorldMap_Area::GetFieldAreaSceneInfo(std::int32_t regionCode, const Vec3& pos) {
  const TableManager& tables = *TableManager::instance;
  const auto* area = GetFieldAreaInfo(regionCode, pos);
  if (!area) return nullptr;
  const auto* scene = tables.tableDataSceneInfo.GetData(area->sceneNumber);
  if (!scene) {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_Area : GetFieldAreaSceneInfo] Not Found Scene Info. Scene Number = {}",
                       area->sceneNumber);
  }
  return scene;
}

// Goes through the region's areas in their listed order and returns the first scene whose name
// matches exactly, including case. Needs no position, so it also works when the hero stands
// outside of the areas.
const TableDataSceneInfo* WorldMap_Area::GetFieldAreaSceneInfo(std::int32_t regionCode,
                                                               std::string_view sceneName) {
  const TableManager& tables = *TableManager::instance;
  const auto* areas = tables.GetRegionFieldArea(regionCode);
  if (!areas) return nullptr;
  for (const auto id : *areas) {
    const auto* area = tables.tableDataFieldArea.GetData(id);
    // An area without a row, or whose scene has none, is passed over, and the search goes on.
    const auto* scene = area ? tables.tableDataSceneInfo.GetData(area->sceneNumber) : nullptr;
    if (scene && scene->sceneName == sceneName) return scene;
  }
  return nullptr;
}

const TableDataBaseMap* WorldMap_Area::GetFieldTableDataBaseMap(std::int32_t regionCode, const Vec3& pos) {
  // A scene is found only through an area, so this check also ensures that GetFieldAreaInfo()
  // below doesn't return null for the same position. An area without a scene row gives no map,
  // even if it names one.
  if (!GetFieldAreaSceneInfo(regionCode, pos)) return nullptr;
  return TableManager::instance->tableDataBaseMap.GetData(GetFieldAreaInfo(regionCode, pos)->basemap_id);
}

// Searches for the area up to three times: once for the scene, and twice within
// GetFieldTableDataBaseMap(). Keep the result rather than calling this often.
std::string WorldMap_Area::GetFieldAreaName(std::int32_t regionCode, const Vec3& pos) {
  const auto* scene = GetFieldAreaSceneInfo(regionCode, pos);
  if (!scene) return "";
  const auto* map = GetFieldTableDataBaseMap(regionCode, pos);
  // Both fields are passed through Text(), so the result is the text for the key and not the key
  // from the table.
  return Text(map ? map->name : scene->localizeName);
}
