#pragma once
#include <cstdint>

// Something that the hero goes about by himself, once he is free for it: README.md tells when.
struct Errand {
  enum class Kind { Lesson, FirstFight, Return, NextQuest, HandIn }; // in the order of their turns
  Kind kind;
  std::int32_t quest;
  double rest; // seconds before he begins
  double rested = 0;
};

// Among monsters, who don't wait while he learns.
bool IsInDanger();
