// Sends the hero to a point. If his path ends before it, finds a crossing for him.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/present_region.h"
#include "player/place/world_map_area.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/path_guide_manager.h"

// Finds the hero in the private lobby or in a public town. The result is empty in other scenes,
// and also while the singleton of the lobby or town doesn't exist yet, so callers must test it.
Ref<PC_LobbyController> Stroller() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == E_SceneType::PRIVATELOBBY && Lobby::instance) return Lobby::instance->GetPCController();
  if (IsPublicTown(scene) && WorldMapLobby::instance)
    return WorldMapLobby::instance->GetLocalPlayerController();
  return {};
}

// Yields a hero only while the loaded scene is a FIELD. The functions below use an empty result as
// the sign that the field's rules don't apply.
Ref<WorldMap_PC_Controller> Fighter() {
  return GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD ? FieldHero() : nullptr;
}

namespace {

// Asks for the field hero first, then for the one in a lobby or town. Without either there is no
// position, which StandsByNPC treats as "not there".
std::optional<Vec3> HeroPosition() {
  if (const auto hero = Fighter()) return hero->Object().Position();
  if (const auto hero = Stroller()) return hero->Object().Position();
  return std::nullopt;
}

// Measures on the ground only, so a difference in height doesn't count. With a gap of 0.9 in x and
// 0.9 in z the distance is about 1.27: near enough in the field (1.4), too far elsewhere (1.2).
bool StandsByNPC(const PointInfo& point, std::string_view logMark) {
  constexpr float fieldReach = 1.4f, townReach = 1.2f;
  const auto position = HeroPosition();
  if (point._ePathTye != PathType::NPC || !position) return false;
  const Vec3 way = point.position - *position;
  if (std::hypot(way.x, way.z) > (Fighter() ? fieldReach : townReach)) return false;
  // This number goes only into the log: 3 for the field, 2 for a public town, 1 for the rest.
  const int sceneMark = Fighter() ? 3 : IsPublicTown(GlobalUtil::GetApplicationLoaded_SceneType()) ? 2 : 1;
  LogMgr::Log(LogEnum::Default, "The hero stands beside the townsperson already ({}{})", sceneMark, logMark);
  return true;
}

const TableDataFieldArea* AreaAt(const Vec3& position) {
  return WorldMap_Area::GetFieldAreaInfo(PresentRegion(), position);
}

// An area with `isLand_check` is tested by its own box, edges included. For the others the mini
// map decides and `area` isn't consulted; without a mini map every place counts as inside.
bool LiesIn(const TableDataFieldArea& area, const Vec3& place) {
  if (!area.isLand_check)
    return !UI_WorldMiniMap::instance || UI_WorldMiniMap::instance->IsAreaContain({place.x, place.z});
  return place.x >= area.minPos.x && place.x <= area.maxPos.x && place.z >= area.minPos.z &&
         place.z <= area.maxPos.z;
}

} // namespace

void PathGuideManager::PathFind_Start(const PointInfo& point) {
  if (StandsByNPC(point, "")) return;
  LogMgr::Log(LogEnum::Default, "The hero walks to {:.0f}, {:.0f} for quest {}. Portal: {}", point.position.x,
              point.position.z, point.quest_id, point._portalIndex);
  if (const auto hero = Fighter()) hero->Navgation_Add(point);
  if (const auto hero = Stroller()) hero->Navgation_Add(point);
}

bool PathGuideManager::IsDestination(const PointInfo& point) {
  return StandsByNPC(point, "1");
}

// Without a field hero this looks up the area at the origin. The result can be null, and both
// callers in this file handle that.
const TableDataFieldArea* PathGuideManager::GetCurrentPositionFieldAreaData() {
  const auto hero = Fighter();
  return AreaAt(hero ? hero->Object().Position() : Vec3(0));
}

// Tries the hero's own area first, with the gate nearest to the end of his path. If that gives
// nothing, it takes the active gate nearest to the destination. A zero vector means "none found"
// in both searches, so a real gate must not lie at the origin.
Vec3 PathGuideManager::Modify_Destination(std::string_view scene, const Vec3& pathEnd,
                                          const Vec3& destination) const {
  const auto *here = GetCurrentPositionFieldAreaData(), *there = AreaAt(destination);
  // If the hero's area is unknown, the choice of type has no effect: Destination_WarpGate then
  // returns zero and the second search decides.
  const bool overWater = there && there->isLand_check && (!here || here->areaNumber == there->areaNumber);
  const Vec3 crossing =
      Destination_WarpGate(pathEnd, scene, overWater ? PathType::ISLAND : PathType::WARPGATE);
  return OnMesh(crossing != Vec3(0) ? crossing : Search_CloseWarpGate(scene, destination));
}

// Compares straight distances in three dimensions. On a tie the earlier node of `listPath` stays.
// The result points into `listPath`, so it must not be kept beyond a change of that list.
PathGuideManager::Node PathGuideManager::Nearest(std::string_view scene, const Vec3& to,
                                                 const NodeTest& test) const {
  Node nearest = nullptr;
  for (const auto& [id, node] : listPath) {
    if (!SameName(node.sceneName, scene) || !test(node)) continue;
    if (!nearest || glm::distance(node.position, to) < glm::distance(nearest->position, to)) nearest = &node;
  }
  return nearest;
}

Vec3 PathGuideManager::Destination_WarpGate(const Vec3& pathEnd, std::string_view scene,
                                            PathType type) const {
  const auto* area = GetCurrentPositionFieldAreaData();
  if (!area) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Field Data");
    return Vec3(0);
  }
  const Node gate = Nearest(scene, pathEnd, [=](const PathNodeInfo& node) {
    return node._ePathType == type && LiesIn(*area, node.position);
  });
  if (!gate) return Vec3(0);
  LogMgr::Log(LogEnum::Default, "[Search_CloseWarpGate from MyPosition] portalID = {0}", gate->portalID);
  return gate->position;
}

// Unlike Destination_WarpGate, this accepts both kinds of crossing and ignores areas, but the gate
// must be active for this hero.
Vec3 PathGuideManager::Search_CloseWarpGate(std::string_view scene, const Vec3& destination) const {
  const auto hero = Fighter();
  if (!hero) return Vec3(0);
  const Node gate = Nearest(scene, destination, [hero](const PathNodeInfo& node) {
    return (node._ePathType == PathType::WARPGATE || node._ePathType == PathType::ISLAND) &&
           hero->IsActive_WarpGate(node.position);
  });
  LogMgr::Log(LogEnum::Default, "[Search_CloseWarpGate] PointId = {0}", gate ? gate->portalID : -1);
  return gate ? gate->position : Vec3(0);
}
