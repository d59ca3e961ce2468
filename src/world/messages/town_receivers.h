#pragma once
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"

// For the handlers of a town only: it hears messages once it stands.
inline WorldMapLobby& Town() {
  return *WorldMapLobby::instance;
}
