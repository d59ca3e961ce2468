#include "core/helpers/check_date_time_range.h"

#include "core/helpers/dates.h"
#include "tables/system_values.h"

using std::chrono::hours;
using std::chrono::minutes;

void CheckDateTimeRange::Set(Range (*newRange)(), std::int32_t seconds) {
  range = newRange;
  period = seconds;
  stopWatch.Start();
  isInRange = false;
}

bool CheckDateTimeRange::CheckTimeRangePeriodically() {
  if (stopWatch.Seconds() < period) return isInRange;
  stopWatch.Start();
  const auto [start, end] = range();
  return isInRange = CommonMethod::CheckTimeRange(start, end, CommonMethod::GameNow());
}

CheckDateTimeRange::Range CheckDateTimeRange::GetGuildWarDateTime() {
  const DateTime start = CommonMethod::GetDateTime(SystemVariable(2017)) + hours(SystemVariable(2020)) +
                         minutes(SystemVariable(2022));
  return {start, start + minutes(SystemVariable(2025))};
}

CheckDateTimeRange::Range CheckDateTimeRange::GetGuildWarOccupyDateTime() {
  const DateTime start = CommonMethod::GetDateTime(SystemVariable(2500), SystemVariable(2501)) +
                         minutes(SystemVariable(2502) + SystemVariable(2503) + SystemVariable(2504));
  return {start, start + minutes(SystemVariable(2505))};
}
