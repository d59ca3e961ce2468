#pragma once
#include <cstdint>

#include "core/helpers/stopwatch.h"
#include "engine/base/date.h"

// Tells whether a time has come, but checks only every few seconds. For callers that ask in every frame.
class CheckDateTimeRange {
 public:
  struct Range {
    DateTime start, end;
  };

  // Each check calls `newRange`, because the range depends on the day.
  void Set(Range (*newRange)(), std::int32_t seconds);
  // Returns false until the first period is over.
  bool CheckTimeRangePeriodically();

  // Times of today's guild war, and of the next fight for castles, by the game's clock.
  static Range GetGuildWarDateTime();
  static Range GetGuildWarOccupyDateTime();

 private:
  Range (*range)() = nullptr;
  std::int32_t period = 3600;
  Stopwatch stopWatch;
  bool isInRange = false;
};
