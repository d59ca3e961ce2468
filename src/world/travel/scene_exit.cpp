/*
 * Holds the steps for leaving a server: check that the destination exists, ask to check out, then
 * connect to another address or reserve a field. They share the packet manager, and its fields
 * record what was requested.
 */
#include "world/travel/scene_exit.h"

#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/account/session.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero_records.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/alerts.h"
#include "world/travel/world_map_portal_manager.h"

bool LeadsToScene(const Receive_RegionWarp& warp) {
  // This is the same lookup, also with height 0, that RegionWarp makes on arrival, so both agree
  // on whether the scene exists.
  return WorldMap_Area::GetFieldAreaSceneInfo(warp.regionCode, Vec3(warp.pos.x, 0, warp.pos.z)) != nullptr;
}

bool LeadsToScene(const Receive_PortalWarp& warp) {
  return WorldMap_PortalManager::LeadsToScene(warp.portalIndex);
}

std::string_view TooltipOf(const Receive_RegionWarp& warp) {
  constexpr std::uint16_t toPartyChannel = 3;
  return warp.warptype == toPartyChannel ? "IDS_Party_Channel" : "IDS_Scene_Move";
}

void CheckOut(WorldMap_CM_Protocol request, std::string_view tooltip) {
  ShowTooltipText(tooltip);
  SendRequest(Request_AccountCheckOut(request));
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->sendCheckout = true;
}

void ChangeServer(const SOCKADDR_INET& address) {
  if (WorldMap_PacketManager::instance)
    WorldMap_PacketManager::instance->RegionWarpDisconnect(address.GetIP(), address.GetPort());
}

void ReserveField(int map) {
  // Without the packet manager, nothing is sent, because the map's ID couldn't be kept for later.
  if (!WorldMap_PacketManager::instance) return;
  WorldMap_PacketManager::instance->fieldMapID = map;
  Request_ReserveField request(WorldMap_CM_Protocol::LOBBY_CM_MAP_PORTALWARP);
  request.mapId = map;
  SendRequest(request);
}

void NoteDungeonEntry() {
  // Takes the party's size now and keeps it in UserInfo, where later changes of the party don't
  // alter it by themselves.
  UserInfo::instance().partyMemberCount = ThisHero().Of<Party>().Count();
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->ChangeWorldMapScene(false);
}
