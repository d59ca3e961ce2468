#pragma once

// Whether the free battle is open, as the server said last. Access: ThisAccount().Of<FreeBattleHours>().
struct FreeBattleHours {
  bool isEventTime = false;
  bool isKnown = false; // the server has said so since the player signed in
};
