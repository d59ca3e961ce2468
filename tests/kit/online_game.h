#pragma once
#include "entry/steps/entry_manager.h"
#include "kit/headless_game.h"
#include "kit/scripted_server.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "protocol/wire/protocol_ids.h"

// A headless game that plays against a scripted server.
class OnlineGame : public HeadlessGame {
 public:
  // Connects to the server in the same way as the sign-in.
  WorldMap_PacketManager& Connect() {
    NetworkManager::instance().mobileUrl = server.Url();
    EntryManager::TCP_Net_Setting();
    EXPECT_TRUE(
        Soon([this] { return server.Clients() == 1 && ClientNetwork::Instance().WorldMap_IsConnect(); }));
    return *WorldMap_PacketManager::instance;
  }

  // Returns the next request of that id. If it doesn't arrive, fails the test and returns an empty one.
  template <class Request>
  static Request Sent(ScriptedServer& to, WorldMap_CM_Protocol id) {
    std::shared_ptr<Request> sent;
    EXPECT_TRUE(Soon([&] { return (sent = to.Received<Request>(id)) != nullptr; })) << NameOf(id);
    return sent ? *sent : Request(id);
  }
  template <class Request>
  Request Sent(WorldMap_CM_Protocol id) {
    return Sent<Request>(server, id);
  }

  ScriptedServer server;
};
