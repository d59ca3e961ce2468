/*
 * Carries out a region warp: finds the scene for the region and position, saves it as the hero's
 * place, tells the packet manager about the change and loads the level.
 */
#include "core/helpers/log_mgr.h"
#include "core/helpers/place_text.h"
#include "core/settings/present_region.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/ui_common.h"

void WorldMap_Area::RegionWarp(const Receive_RegionWarp& warp) {
  const Vec3 pos(warp.pos.x, 0, warp.pos.z);
  const auto* scene = GetFieldAreaSceneInfo(warp.regionCode, pos);
  // Give up before anything is saved, so that a failed lookup leaves the stored place and the
  // present region as they were.
  if (!scene) {
    return LogMgr::LogWarning(
        LogEnum::Default,
        "[WorldMap_Area : RegionWarp] Not Found Target Region Area. RegionCode = {0}, Position = {1}",
        warp.regionCode, PlaceText(pos));
  }
  SaveWorldMapAreaIndex(scene->regionCode, pos);
  SaveWorldMapSceneNumber(scene->reference_id);
  SetPresentRegion(scene->regionCode);

  const auto type = static_cast<E_SceneType>(scene->sceneType);
  const bool ofGuild = IsGuildScene(type);
  // Guild scenes count as towns here, although IsPublicTown leaves out the guild's lobby.
  if (WorldMap_PacketManager::instance)
    WorldMap_PacketManager::instance->ChangeWorldMapScene(ofGuild || IsPublicTown(type));
  if (ofGuild) {
    if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::GUILD;
    UserInfo::instance().beforeLobbyName = SceneName::GUILDLOBBY;
  }
  CommonMethod::LoadLevel(scene->sceneName, true);
}
