#include "entry/steps/entry_manager.h"

#include "engine/scene/object.h"
#include "net/chat_packet_manager.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"

COMPONENT(EntryManager);

void EntryManager::TCP_Net_Setting() {
  SceneObject& network = NetworkManager::instance().Object();
  if (const auto manager = network.Get<WorldMap_PacketManager>()) {
    manager->init();
  } else {
    network.Add<WorldMap_PacketManager>();
  }
}

void EntryManager::SendClientVersionCheck(std::int32_t major, std::int32_t minor, std::int32_t build,
                                          std::int32_t revision) {
  Request_Client_Version_Check request(WorldMap_CM_Protocol::CM_CLIENT_VERSION_CHECK);
  request.nVersion1 = major;
  request.nVersion2 = minor;
  request.nVersion3 = build;
  request.nVersion4 = revision;
  WorldMap_PacketManager::instance->SendPacket(request);
}

void EntryManager::LoginSuccess() {
  if (Chat_PacketManager::instance) Chat_PacketManager::instance->ChatJoin();
  WorldMap_PacketManager::instance->DisconnectAndConnect();
}
