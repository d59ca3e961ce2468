#include "entry/sign_in/entry_login.h"

#include <random>

#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"

void EntryLoginBase::TCP_SERVER_READY() {
  LogMgr::Log(LogEnum::Default, "TCP_SERVER_READY");
  std::random_device random;
  Request_Account_login_unity request(WorldMap_CM_Protocol::CM_ACCOUNT_LOGIN_UNITY);
  request.accountName = NetworkManager::instance().userId;
  request.tokenKey = std::uint64_t{random()} << 32 | random();
  ClientNetwork::Instance().TokenID = std::to_string(request.tokenKey);
  WorldMap_PacketManager::instance->SendPacket(request);
}

void EntryLoginBase::SERVER_LIST_RECEIVE_SUCCESS(const Receive_World_infos& worlds) {
  LogMgr::Log(LogEnum::Default, "SERVER_LIST_RECEIVE_SUCCESS");
  NetworkManager& network = NetworkManager::instance();
  network.serverID = std::to_string(worlds.nLastWorldId);
  network.lst_world.clear();
  network.lst_account_world.clear();
  for (const CSPACKET_WORLD_INFO& world : worlds.listWorlds) {
    network.lst_world.push_back({.worldIdx = world.nWorldID,
                                 .realWorldID = world.nRealWorldID,
                                 .worldname = world.wstrWorldName,
                                 .eventTab = world.nEventTab,
                                 .worldStatus = world.nWorldStatus,
                                 .country = world.nCountry});
    if (world.nWorldID == worlds.nLastWorldId)
      network.lst_account_world.push_back({.worldIdx = world.nWorldID, .nickname = world.wstrWorldName});
  }
  CommonMethod::CreateEventCloseLoading();
}
