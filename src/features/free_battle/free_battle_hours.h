#pragma once

// The hours of the free battle, as the server last said: ThisAccount().Of<FreeBattleHours>().
struct FreeBattleHours {
  bool isEventTime = false;
  bool isKnown = false; // since the sign-in
};
