#pragma once
#include "kit/window_game.h"
#include "net/world_map_packet_manager.h"

// Waits until the client offers to reconnect to the world, and accepts.
inline void Reconnect() {
  ASSERT_TRUE(HeadlessGame::InTime([] { return ShownExitPopup() == EXIT_POPUP_TYPE::RECONNECT; }));
  TakeExitPopup();
  WorldMap_PacketManager::instance->DefaultReconnect();
}
