#pragma once
#include "world/town/world_map_lobby.h"

// The town without a server, and what one says of players who run in circles around the hero, five times a
// second of each.
class Promenade {
 public:
  explicit Promenade(int playerCount);
  void PlayFrame();

 private:
  int players;
  int frames = 0;
  WorldMapLobby& town;
};
