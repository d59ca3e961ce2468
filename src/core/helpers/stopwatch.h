#pragma once
#include <optional>

#include "engine/base/game_time.h"

// Counts seconds that pass at any time scale, from its last start on; 0 while it stands.
class Stopwatch {
 public:
  void Start() { start = Time().unscaledTime; }
  void Stop() { start.reset(); }
  double Seconds() const { return start ? Time().unscaledTime - *start : 0; }

 private:
  std::optional<double> start;
};
