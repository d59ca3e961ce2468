#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "entry/entry_manager.h"
#include "kit/headless_game.h"
#include "kit/scripted_server.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"

// A headless game that plays against a scripted server.
class OnlineGame : public HeadlessGame {
 public:
  // Connects to the server as the sign-in does.
  WorldMap_PacketManager& Connect() {
    NetworkManager::instance().mobileUrl = server.Url();
    EntryManager::TCP_Net_Setting();
    EXPECT_TRUE(
        Soon([this] { return server.Clients() == 1 && ClientNetwork::Instance().WorldMap_IsConnect(); }));
    return *WorldMap_PacketManager::instance;
  }

  // Lets servers and sockets work until the condition holds, while no time passes in the game.
  static bool Soon(const std::function<bool()>& condition, double seconds = 10) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!condition()) {
      if (std::chrono::steady_clock::now() > end) return false;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frame(1, 0);
    }
    return true;
  }

  ScriptedServer server;
};
