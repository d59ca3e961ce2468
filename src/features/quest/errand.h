#pragma once
#include <cstdint>

// Something that the hero starts automatically once he is free for it. README.md explains when.
struct Errand {
  // In order of priority, the most urgent first.
  enum class Kind { Lesson, FirstFight, Return, NextQuest, HandIn };
  Kind kind;
  std::int32_t quest;
  double rest; // seconds for which the hero waits before he starts
  double rested = 0;
};

// Returns true if the hero is outside the safe zone of a field, where monsters would attack him during a
// lesson.
bool IsInDanger();
