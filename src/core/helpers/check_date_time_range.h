#pragma once
#include <cstdint>

#include "core/helpers/stopwatch.h"
#include "engine/base/date.h"

// Checks whether the present time lies in a range, but only every few seconds. For callers that ask in every
// frame.
class CheckDateTimeRange {
 public:
  struct Range {
    DateTime start, end;
  };

  // Each check calls `newRange`, because the range may change.
  void Set(Range (*newRange)(), std::int32_t seconds);
  // Returns false until the first period is over.
  bool CheckTimeRangePeriodically();

  // Times of today's guild war, and of the next siege, by the timetable in System_Variable. Only for servers
  // that keep to it: the buttons of the menu follow what the server sends.
  static Range GetGuildWarDateTime();
  static Range GetGuildWarOccupyDateTime();

 private:
  Range (*range)() = nullptr;
  std::int32_t period = 3600;
  Stopwatch stopWatch;
  bool isInRange = false;
};
