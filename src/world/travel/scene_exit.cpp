#include "world/travel/scene_exit.h"

#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "protocol/account/session.h"
#include "protocol/hero/hero_records.h"
#include "ui/popups/tell_player.h"

void CheckOut(WorldMap_CM_Protocol request, std::string_view tooltip) {
  TellPlayer(tooltip);
  SendRequest(Request_AccountCheckOut(request));
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->sendCheckout = true;
}

void ChangeServer(const SOCKADDR_INET& address) {
  if (WorldMap_PacketManager::instance)
    WorldMap_PacketManager::instance->RegionWarpDisconnect(address.GetIP(), address.GetPort());
}
