/*
 * Finds the scene row for a name, for the hero's position or for a portal, and answers questions
 * about its type, region, music and name. Outside of stages, when PlayedStage::type is NONE, the
 * scene type comes from the areas of the present region; in a stage it comes from the scene's
 * name. The checks for the world map, the checkout and the camera build on that type. A failed
 * search ends in NONE, -1, an empty string or null, so callers needn't expect an error.
 */
#include <strings.h>

#include <algorithm>

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "engine/scene/scene.h"
#include "net/world_map_packet_manager.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

namespace {

// Ignores case and returns the first match, or null if the tables aren't there yet.
const TableDataSceneInfo* FindScene(std::string_view name) {
  if (!TableManager::instance) return nullptr;
  const auto scenes = TableManager::instance->tableDataSceneInfo.GetDatas();
  // Compare without copying the text, because name tags call this in every frame.
  const auto found = std::ranges::find_if(scenes, [name](const auto* scene) {
    // The sizes must match first, because strncasecmp() only compares the given number of
    // characters: \"Town\" would otherwise match \"Town_2\". The length also matters because a
    // string_view needn't end in a zero.
    return scene->sceneName.size() == name.size() &&
           strncasecmp(scene->sceneName.data(), name.data(), name.size()) == 0;
  });
  return found == scenes.end() ? nullptr : *found;
}

// Returns the scene of the area with that name. Without a name, returns the scene of the area where the hero
// is.
const TableDataSceneInfo* FindAreaScene(std::string_view name) {
  // The WorldMap_Area functions use the tables without a check, so callers test
  // TableManager::instance before they come here.
  const std::int32_t region = PresentRegion();
  // This search respects case, unlike FindScene().
  if (!name.empty()) return WorldMap_Area::GetFieldAreaSceneInfo(region, name);
  const auto* underfoot = WorldMap_Area::GetFieldAreaSceneInfo(region, GlobalUtil::HeroPosition());
  // If the server puts the hero beyond the edge of all areas, he is still in the field.
  return underfoot ? underfoot : WorldMap_Area::GetFieldAreaSceneInfo(region, ActiveScene());
}

E_SceneType TypeOf(const TableDataSceneInfo* scene) {
  return scene ? static_cast<E_SceneType>(scene->sceneType) : E_SceneType::NONE;
}

// Returns the portal itself, or with `target` the one that it leads to. Logs a warning and returns
// null if either row is missing.
const TableDataPortal* FindPortal(std::int32_t index, bool target) {
  if (!TableManager::instance) return nullptr;
  const auto& portals = TableManager::instance->tableDataPortal;
  const auto* portal = portals.GetData(index);
  if (!portal) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Current Portal. Portal Index = {}", index);
    return nullptr;
  }
  if (!target) return portal;
  const auto* next = portals.GetData(portal->targetPortalIndex);
  if (!next) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Next Portal. Portal Index = {}",
                       portal->targetPortalIndex);
  }
  return next;
}

const TableDataSceneInfo* FindPortalScene(std::int32_t index, bool target) {
  const auto* portal = FindPortal(index, target);
  if (!portal) return nullptr;
  // FindPortal() returns null without a TableManager, so the instance needs no second check here.
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(portal->sceneNum);
  if (!scene) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Portal Scene Info. Portal Index = {}, Scene Number = {}",
                       portal->reference_id, portal->sceneNum);
  }
  return scene;
}

} // namespace

E_SceneType GlobalUtil::GetApplicationLoaded_SceneType(std::string_view name) {
  if (!TableManager::instance) return E_SceneType::NONE;
  // Outside of stages, a name that belongs to no area of the region gives NONE; there is no second
  // search in the whole scene table.
  if (PlayedStage::type == E_StageEventType::NONE) return TypeOf(FindAreaScene(name));
  return TypeOf(FindScene(name.empty() ? CommonMethod::sceneName : name));
}

E_FIELDSCENE_SUBTYPE GlobalUtil::GetApplicationLoaded_SubSceneType(std::string_view name,
                                                                   bool isCurrentScene) {
  if (!TableManager::instance) return E_FIELDSCENE_SUBTYPE::NONE;
  // Without a name, the hero's area is tried first even in a stage. With a name, areas count only
  // outside of stages. Passing false for `isCurrentScene` skips the areas altogether.
  const bool byArea = isCurrentScene && (name.empty() || PlayedStage::type == E_StageEventType::NONE);
  const auto* scene = byArea ? FindAreaScene(name) : nullptr;
  // Unlike the scene type, the subtype falls back to the whole scene table if no area fits.
  if (!scene) scene = FindScene(name.empty() ? CommonMethod::sceneName : name);
  return scene ? static_cast<E_FIELDSCENE_SUBTYPE>(scene->subSceneType) : E_FIELDSCENE_SUBTYPE::NONE;
}

const TableDataSceneInfo* GlobalUtil::GetApplicationLoaded_SceneInfo(std::string_view name) {
  // Takes the active scene rather than the area under the hero, so the music, region and index
  // below don't change when he crosses into another area of the same scene.
  return FindScene(name.empty() ? ActiveScene() : name);
}

std::string GlobalUtil::GetApplicationLoaded_SceneBgmName() {
  const auto* scene = GetApplicationLoaded_SceneInfo();
  return scene ? scene->BgmName : "";
}

std::int32_t GlobalUtil::GetApplicationLoaded_Region(std::string_view name) {
  const auto* scene = GetApplicationLoaded_SceneInfo(name);
  return scene ? scene->regionCode : -1;
}

std::int32_t GlobalUtil::GetApplicationLoaded_SceneIndex(std::string_view name) {
  const auto* scene = GetApplicationLoaded_SceneInfo(name);
  return scene ? scene->reference_id : -1;
}

// True in towns, fields, dungeons and guild raids. DayWatch waits for this before it renews the
// day's data.
bool GlobalUtil::GetCheckWorldmap() {
  using enum E_SceneType;
  const E_SceneType scene = GetApplicationLoaded_SceneType();
  return IsTown(scene) || scene == FIELD || scene == DUNGEON || scene == GUILD_RAID;
}

WorldMap_CM_Protocol GlobalUtil::GetCheckOutProtocol() {
  const auto connection = WorldMap_PacketManager::instance;
  // An empty name would make the lookup below return the scene where the hero is now, not the one
  // that he left.
  const bool isKnown = connection && !connection->preSceneName.empty();
  const E_SceneType left =
      isKnown ? GetApplicationLoaded_SceneType(connection->preSceneName) : E_SceneType::NONE;
  // The guild scene checks out like a town. Other scenes use the field's protocol.
  return IsTown(left) || left == E_SceneType::GUILD ? WorldMap_CM_Protocol::LOBBY_CM_ACCOUNT_CHECKOUT
                                                    : WorldMap_CM_Protocol::FIELD_CM_ACCOUNT_CHECKOUT;
}

bool GlobalUtil::GetUseFreeCamera() {
  // Only a loaded option can forbid the free camera; before the options exist, the stage decides.
  if (GameOption::instance && !GameOption::instance->isActionCamera) return false;
  switch (PlayedStage::type) {
    case E_StageEventType::RAID:
    case E_StageEventType::PVE:
    case E_StageEventType::TUTORIAL:
    case E_StageEventType::NONE:
      return true;
    default:
      // Other stage types allow it only where the scene itself belongs to the world map.
      return GetCheckWorldmap();
  }
}

E_SceneType GlobalUtil::GetPortalIndexSceneType(std::int32_t portalIndex, bool isDepartureInfo) {
  // The flag is turned round here: true asks for the portal's own scene, false for its
  // destination. GetPortalIndex_SceneName() takes the opposite meaning, where true asks for the
  // destination.
  return TypeOf(FindPortalScene(portalIndex, !isDepartureInfo));
}

std::string GlobalUtil::GetPortalIndex_SceneName(std::int32_t portalIndex, bool isTargetScene) {
  const auto* scene = FindPortalScene(portalIndex, isTargetScene);
  return scene ? scene->sceneName : "";
}
