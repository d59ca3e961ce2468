#pragma once
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"

// Only for the handlers of a town, which run only while the town exists.
inline WorldMapLobby& Town() {
  return *WorldMapLobby::instance;
}
