#pragma once
#include <cstdint>

#include "engine/base/game_time.h"

// Decides when one hero's next lesson may start automatically.
struct LessonPace {
  void BeginPause() { // call this when an NPC has finished talking
    constexpr double seconds = 20;
    pauseEnds = RealTime() + seconds;
  }
  bool IsAtPause() const { return RealTime() < pauseEnds; }

  // Returns true if the player has played for a while since the last lesson, and has another main quest now.
  bool MayTeach(std::int32_t mainQuest) const { return RealTime() >= nextAt && mainQuest != story; }
  void Teach(std::int32_t mainQuest) { // call this when a lesson starts
    constexpr double secondsBetween = 240;
    nextAt = RealTime() + secondsBetween;
    story = mainQuest;
  }

  double pauseEnds = 0;
  double nextAt = 0;
  std::int32_t story = 0; // main quest that was open at the last lesson
  bool hasAskedForAuto = false; // the player wants the lesson on AUTO, which needs monsters
  double secondsOnAuto = 0; // for which the hero has fought on AUTO before its lesson
  double nextReport = 0;
};
