/*
 * Tells whether the game's clock lies in a range, and works out the ranges of guild war and siege
 * from system variables. Set stores the function that yields the range and must come first,
 * because the pointer is null before. CheckTimeRangePeriodically calls that function once per
 * period and repeats its last answer in between.
 */
#include "core/helpers/check_date_time_range.h"

#include "core/helpers/dates.h"
#include "tables/rows/kinds/variable_ids.h"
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
  // With a guildWarTime of 2000 and a preparation of 1 hour and 30 minutes, the war starts at
  // 21:30.
  const DateTime start = CommonMethod::GetDateTime(SystemVariable(VariableId::guildWarTime)) +
                         hours(SystemVariable(VariableId::guildWarPreparationHours)) +
                         minutes(SystemVariable(VariableId::guildWarPreparationMinutes));
  return {start, start + minutes(SystemVariable(VariableId::guildWarMinutes))};
}

CheckDateTimeRange::Range CheckDateTimeRange::GetGuildWarOccupyDateTime() {
  // Three phases come first: with a siegeTime of 1900 and phases of 30, 10 and 20 minutes, the
  // siege starts at 20:00.
  const DateTime start = CommonMethod::GetDateTime(SystemVariable(VariableId::siegeWeekDay),
                                                   SystemVariable(VariableId::siegeTime)) +
                         minutes(SystemVariable(VariableId::siegeApplicationMinutes) +
                                 SystemVariable(VariableId::siegeMatchingMinutes) +
                                 SystemVariable(VariableId::siegePreparationMinutes));
  return {start, start + minutes(SystemVariable(VariableId::siegeMinutes))};
}
