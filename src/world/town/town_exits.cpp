// Warps out of a town.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/settings/present_region.h"
#include "net/client_network.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "protocol/account/session.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/scene_exit.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map_channel.h"

namespace {

// The same ID goes into the checkout, the hero's warp state and the portal warp, so they all name
// one request.
constexpr auto checkOut = WorldMap_CM_Protocol::LOBBY_CM_ACCOUNT_CHECKOUT;
// Shorter routine than a warp: GoToRaid starts no warp effect on the hero and waits for this time
// instead of warpSeconds.
constexpr double raidSeconds = 0.5;

// The first part of both kinds of warp, before the scene changes.
Routine Vanish(std::string_view tooltip, SOCKADDR_INET address, bool stopsNavigation) {
  CheckOut(checkOut, tooltip);
  const auto hero = TownHero();
  if (hero) {
    hero->SetIsWarp(true, static_cast<int>(checkOut));
    hero->SetWarpEffectState(true);
    if (stopsNavigation && hero->IsNavigation()) hero->Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::FIELD_WARP);
  }
  // Gives the warp effect time to be seen before the hero leaves the server.
  co_await Seconds(warpSeconds);
  const auto channels = UI_WorldMap_Channel::instance;
  // Ends only this routine. During a channel change, or without the channel window, the buffs and
  // the server stay as they are, but the routine that awaits this one still takes its next step.
  if (!channels || channels->channelChange) co_return;
  if (hero) hero->AllClearBuff();
  ChangeServer(address);
}

// Cancels a warp to a place that the tables don't have. The hero would leave the server, but no scene would
// be loaded.
void StayInTown() {
  if (const auto hero = TownHero()) hero->SetIsWarp(false, -1);
}

// The message is taken by value, here and in the two routines below. RegionWarp gets only a
// reference to it, and the routine goes on after that call has returned, so a reference could
// dangle after the first wait.
Routine WarpToRegion(Receive_RegionWarp warp) {
  co_await Vanish(TooltipOf(warp), warp.sockaddr_inet, true);
  WorldMap_Area::RegionWarp(warp);
}

Routine WarpByPortal(Receive_PortalWarp warp) {
  // A warp through a portal doesn't stop the autopilot, whereas a region warp does.
  co_await Vanish("IDS_Scene_Move", warp.sockaddr_inet, false);
  WorldMap_PortalManager::RegionPortal(warp, checkOut);
}

Routine GoToRaid(Receive_GuildRaid_Reserve reserve) {
  const auto* raid = TableManager::instance->tableDataGuildRaid.GetData(reserve.guildRaidID);
  // Nothing has been sent yet, so an unknown raid leaves the hero in town as he was.
  if (!raid) co_return;
  CheckOut(checkOut, "IDS_Scene_Move");
  co_await Seconds(raidSeconds);
  ChangeServer(reserve.address);
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(raid->reference_id);
  if (!scene) {
    LogMgr::LogWarning(LogEnum::Default, "Not Found Arrival Portal Scene. Scene Number = {}",
                       raid->reference_id);
    co_return;
  }
  // The scene, the area and the region are saved before LoadLevel, so the new scene finds its own
  // place and not the town's.
  WorldMap_Area::SaveWorldMapSceneNumber(scene->reference_id);
  if (const auto* areas = TableManager::instance->GetRegionFieldArea(scene->regionCode))
    WorldMap_Area::SaveWorldMapAreaIndex(areas->front()); // the map of a raid has only one area
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->ChangeWorldMapScene(false);
  SetPresentRegion(scene->regionCode);
  CommonMethod::LoadLevel(scene->sceneName, true);
}

} // namespace

void WorldMapLobby::RegionWarp(const Receive_RegionWarp& warp) {
  // The test has to come before the routine starts, because Vanish checks the hero out and changes
  // the server.
  if (!LeadsToScene(warp)) return StayInTown();
  StartRoutine(WarpToRegion(warp));
}

void WorldMapLobby::RegionWarp(const Receive_PortalWarp& warp) {
  if (!LeadsToScene(warp)) return StayInTown();
  StartRoutine(WarpByPortal(warp));
}

void WorldMapLobby::DungeonInOut(const Receive_PortalWarp& warp) {
  if (!TableManager::instance->tableDataPortal.GetData(warp.portalIndex)) return;
  // The portal is asked twice, with the flag false and then true. If both answers are DUNGEON, the
  // first decides and it counts as an entry. If neither is, nothing is noted.
  if (GlobalUtil::GetPortalIndexSceneType(warp.portalIndex, false) == E_SceneType::DUNGEON) {
    NoteDungeonEntry();
  } else if (GlobalUtil::GetPortalIndexSceneType(warp.portalIndex, true) == E_SceneType::DUNGEON) {
    UserInfo::instance().exitDungeon = true;
  }
}

void WorldMapLobby::GuildRaidMove(const Receive_GuildRaid_Reserve& reserve) {
  StartRoutine(GoToRaid(reserve));
}

void WorldMapLobby::CheckoutWorldLobbyGoToScene(const std::string& sceneName) {
  // The request goes out before the connection is taken down by the lines below.
  SendRequest(Request_AccountCheckOut(checkOut));
  // The instance is cleared before Remove runs, so code that looks for the manager from then on
  // finds null and not an object that is going away.
  if (const auto connection = std::exchange(WorldMap_PacketManager::instance, nullptr)) connection->Remove();
  CommonMethod::LoadLevel(sceneName, true);
  ClientNetwork::Instance().WorldMap_Disconnect();
}

void WorldMapLobby::OnClickGoToLobby() {
  CheckoutWorldLobbyGoToScene(std::string(SceneName::LOBBY));
}

void WorldMapLobby::OnClickGoToGuildLobby() {
  CheckoutWorldLobbyGoToScene(std::string(SceneName::GUILDLOBBY));
}

void WorldMapLobby::OnClickGoToFieldMap1() {
  ReserveField(2);
}

void WorldMapLobby::OnClickGoToFieldMap2() {
  ReserveField(1);
}
