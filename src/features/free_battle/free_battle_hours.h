#pragma once

// Whether the free battle is open, as the server last said. Access: ThisAccount().Of<FreeBattleHours>().
struct FreeBattleHours {
  bool isEventTime = false;
  bool isKnown = false; // true if the server has sent `isEventTime` since the player signed in
  bool isSeen = false; // the player has opened the free battle's window since the battle opened
};
