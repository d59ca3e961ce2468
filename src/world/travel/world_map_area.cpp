/*
 * Finds the scene row for a part of a region, either through the area that contains a position or
 * by comparing scene names over the region's areas. Both ways go from the area to its sceneNumber
 * and from there to the scene table.
 */
#include "world/travel/world_map_area.h"

#include "core/helpers/log_mgr.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

const TableDataSceneInfo* WorldMap_Area::GetFieldAreaSceneInfo(std::int32_t regionCode, const Vec3& pos) {
  const TableManager& tables = *TableManager::instance;
  const auto* area = tables.GetFieldAreaInfo(regionCode, pos.x, pos.y, pos.z);
  if (!area) return nullptr;
  const auto* scene = tables.tableDataSceneInfo.GetData(area->sceneNumber);
  // Only an area that names an unknown scene is logged; a position outside the areas gives null
  // silently.
  if (!scene) {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_Area : GetFieldAreaSceneInfo] Not Found Scene Info. Scene Number = {}",
                       area->sceneNumber);
  }
  return scene;
}

const TableDataSceneInfo* WorldMap_Area::GetFieldAreaSceneInfo(std::int32_t regionCode,
                                                               std::string_view sceneName) {
  const TableManager& tables = *TableManager::instance;
  const auto* areas = tables.GetRegionFieldArea(regionCode);
  if (!areas) return nullptr;
  for (const auto id : *areas) {
    const auto* area = tables.tableDataFieldArea.GetData(id);
    const auto* scene = area ? tables.tableDataSceneInfo.GetData(area->sceneNumber) : nullptr;
    // Areas or scenes without a row are skipped without a warning. If several areas lead to that
    // name, the first in the list decides.
    if (scene && scene->sceneName == sceneName) return scene;
  }
  return nullptr;
}
