#pragma once
#include <cstdint>

#include "core/helpers/stopwatch.h"
#include "engine/base/date.h"

// Whether a time has come, looked up only every so many seconds: for what asks in every frame.
class CheckDateTimeRange {
 public:
  struct Range {
    DateTime start, end;
  };

  // The range is worked out at each look, since days go by.
  void Set(Range (*newRange)(), std::int32_t seconds);
  // False until the first period is over.
  bool CheckTimeRangePeriodically();

  // Today's guild war, and the next fight for castles, by the game's clock.
  static Range GetGuildWarDateTime();
  static Range GetGuildWarOccupyDateTime();

 private:
  Range (*range)() = nullptr;
  std::int32_t period = 3600;
  Stopwatch stopWatch;
  bool isInRange = false;
};
