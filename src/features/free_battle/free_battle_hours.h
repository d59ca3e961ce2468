#pragma once
#include "player/seen_numbers.h"

// Whether the free battle is open, as the server last said. Access: ThisAccount().Of<FreeBattleHours>().
struct FreeBattleHours {
  bool isEventTime = false;
  bool isKnown = false; // true if the server has sent `isEventTime` since the player signed in
  bool hasScored = false; // the player has scored since `hasReward` was last set
  bool hasReward = false; // one of today's rewards can be claimed
  SeenNotice window{"freeBattle"}; // the window that shows the battle
};
