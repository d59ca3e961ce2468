#pragma once
#include "world/town/world_map_lobby.h"

// The town without a server. Sends what a server says about players who run in circles around the hero, five
// times a second for each.
class Promenade {
 public:
  explicit Promenade(int playerCount);
  void PlayFrame();

 private:
  int players;
  int frames = 0;
  WorldMapLobby& town;
};
