#include "net/send_request.h"

#include "net/world_map_packet_manager.h"

void SendRequest(RequestPacket& request) {
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->SendPacket(request);
}

void SendRequest(RequestPacket&& request) {
  SendRequest(request);
}
