// Chooses the portal or the warp by which the hero leaves a scene for another one.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/scene.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "world/travel/path_guide_manager.h"

namespace {

constexpr std::int32_t none = -1;

E_FIELDSCENE_SUBTYPE SubTypeOf(std::string_view scene) {
  return GlobalUtil::GetApplicationLoaded_SubSceneType(scene, false);
}

std::int32_t GroupOf(std::string_view scene) {
  const auto* row = TableManager::instance->GetRegionScene(GlobalUtil::GetApplicationLoaded_Region(scene));
  // 0 means that the group is unknown. WarpBetween then doesn't treat the scene as another castle.
  return row ? row->groupID : 0;
}

// Returns the warp between two scenes that no route connects.
DirectWarp WarpBetween(std::string_view current, std::string_view dest) {
  const E_FIELDSCENE_SUBTYPE there = SubTypeOf(dest);
  // Different subtypes decide at once: a destination of subtype NONE is a way out, and one of
  // another subtype is a way in.
  if (there != SubTypeOf(current))
    return there == E_FIELDSCENE_SUBTYPE::NONE ? DirectWarp::WARP_OUT : DirectWarp::WARP_IN;
  // With equal subtypes, only castles of two known, different groups need a warp. Groups 1 and 2
  // give WARP_IN, while 1 and 1, or 0 and 2, give NONE.
  const bool isOtherCastle = CommonMethod::IsCastleSubSceneType(there) && GroupOf(current) != 0 &&
                             GroupOf(dest) != 0 && GroupOf(current) != GroupOf(dest);
  return isOtherCastle ? DirectWarp::WARP_IN : DirectWarp::NONE;
}

const TableParser<TableDataMapPathWay>& Chain() {
  return TableManager::instance->tableDataMapPathWay;
}

// Returns null if the chain doesn't have the scene, or connects it to nothing.
const TableDataMapPathWay* LinkOf(std::string_view scene) {
  const auto* link = Chain().GetData(PathGuideManager::GetMapPathWay_Index(scene));
  // A single 0 is allowed, as at an end of the chain. Only a link with 0 on both sides is reported
  // and dropped.
  if (!link || link->pre_point_index != 0 || link->next_point_index != 0) return link;
  LogMgr::LogWarning(LogEnum::Default, "MapPathWay connects {} to no other scene", scene);
  return nullptr;
}

} // namespace

PointInfo PathGuideManager::Decision_WayOut(std::string_view destSceneName) const {
  PointInfo point;
  if (destSceneName.empty()) return point;
  const bool byRoutes = eCurrentMode_PathWay == eMODE_PATHWAY::MULTIPLE;
  // Must run before the exit is chosen, because in this mode the exit is the _portalIndex that it
  // writes. The chain mode fills in only the position and the type.
  if (byRoutes) GetMapPathWayMultiple_Index(ActiveScene(), destSceneName, point);
  const std::int32_t exit =
      byRoutes ? point._portalIndex : ChoiceNextScene_index(ActiveScene(), destSceneName);
  // If no portal is found, the position stays as it was in the new point. For a warp, _directWarp
  // and _region_code then carry the result.
  if (const Node portal = GetPathNode_Portal(exit)) {
    point.position = portal->position;
    point._ePathTye = portal->_ePathType;
  }
  return point;
}

void PathGuideManager::GetMapPathWayMultiple_Index(std::string_view current, std::string_view dest,
                                                   PointInfo& result) const {
  const std::int32_t start = GlobalUtil::GetApplicationLoaded_SceneIndex(current);
  const std::int32_t end = GlobalUtil::GetApplicationLoaded_SceneIndex(dest);
  // Set before the first return, so that a scene without a valid index can't leave an old portal
  // in the result.
  result._portalIndex = none;
  if (start < 1 || end < 1) return;

  const auto route = GetPathList_Multiple(start, end);
  // A warp is considered only if no route exists. A known route wins even between scenes that a
  // warp could connect.
  result._directWarp = route.empty() ? WarpBetween(current, dest) : DirectWarp::NONE;
  const bool warps = result._directWarp != DirectWarp::NONE;
  result._region_code = warps ? GlobalUtil::GetApplicationLoaded_Region(dest) : 0;
  if (warps || !route.empty()) result._dest_sub_type = SubTypeOf(dest);
  if (route.empty()) return;
  // The count includes the current scene. Route {3, 4, 7} gives 3, and the portal looked up is the
  // one from 3 to 4.
  result._remainPathWayCount = static_cast<std::int32_t>(route.size());
  result._portalIndex = GetPathPoint_Portal_Multiple(start, route[1]);
}

// Finds only the exact pair in that direction: a route stored for (3, 7) serves neither (7, 3) nor
// (4, 7). An empty list means that there is no route.
std::vector<std::int32_t> PathGuideManager::GetPathList_Multiple(std::int32_t start, std::int32_t end) const {
  const auto route = mapMultiPath.find({start, end});
  return route == mapMultiPath.end() ? std::vector<std::int32_t>() : route->second;
}

std::int32_t PathGuideManager::GetPathPoint_Portal_Multiple(std::int32_t start, std::int32_t next) const {
  if (start < 0 || next < 0) return none;
  if (const auto portal = mapMultiPortal.find({start, next}); portal != mapMultiPortal.end())
    return portal->second;
  LogMgr::LogWarning(LogEnum::Default, "No portal leads from scene {} to scene {}", start, next);
  return none;
}

// Takes one step along the chain, using reference_id as the order of the scenes. From 4 towards 9
// it returns next_point_index, and from 4 towards 2 pre_point_index. Decision_WayOut uses the
// result as a portal ID.
std::int32_t PathGuideManager::ChoiceNextScene_index(std::string_view current, std::string_view dest) {
  const auto* here = LinkOf(current);
  // The destination is looked up only if the current scene has a link, so one failed search logs
  // at most one warning.
  const auto* there = here ? LinkOf(dest) : nullptr;
  if (!there) return none;
  return there->reference_id > here->reference_id ? here->next_point_index : here->pre_point_index;
}

// Returns the row's ID in the chain table, not the scene index that the route maps use.
std::int32_t PathGuideManager::GetMapPathWay_Index(std::string_view scene) {
  for (const std::int32_t id : Chain().GetIDList()) {
    if (SameName(Chain().GetData(id)->sceneName, scene)) return id;
  }
  return none;
}
