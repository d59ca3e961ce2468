#pragma once
#include <optional>

#include "engine/base/game_time.h"

// Counts real seconds since its last start, whatever the time scale. Returns 0 while it is stopped.
class Stopwatch {
 public:
  void Start() { start = Time().unscaledTime; }
  void Stop() { start.reset(); }
  double Seconds() const { return start ? Time().unscaledTime - *start : 0; }

 private:
  std::optional<double> start;
};
