#pragma once
#include <cstdint>

#include "player/account/path_go_to.h"

// Where the hero goes: to the target of a quest, or to a place that the player has chosen.
struct HeroGoal {
  std::int32_t quest = -1; // quest that the hero follows; -1: none
  bool huntsOn = false; // the player has sent the hero back to the hunt, although the quest is done
  bool isPlace = false; // the hero goes to `place`, and follows no quest
  PathGoTo place{}; // the last place to which the player has sent the hero
};
