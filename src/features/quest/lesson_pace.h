#pragma once
#include <cstdint>

#include "engine/base/game_time.h"

// When a lesson may begin by itself, for this hero.
struct LessonPace {
  void BeginPause() { // somebody's words have ended
    constexpr double seconds = 20;
    pauseEnds = RealTime() + seconds;
  }
  bool IsAtPause() const { return RealTime() < pauseEnds; }

  double pauseEnds = 0;
  double nextAt = 0;
  std::int32_t story = 0; // the main quest that stood open at the last one
};
