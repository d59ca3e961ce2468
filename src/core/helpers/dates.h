#pragma once
#include <array>
#include <chrono>
#include <cstdint>

#include "engine/base/date.h"

// Dates and times. Week days run from 0, Sunday, to 6; hhmm is 930 for half past nine.
namespace CommonMethod {

double ConvertDateTimeToTimeStamp(DateTime date);
DateTime ConvertTimeStampToDateTime(std::uint64_t seconds);
double GetUtcTimeStamp(); // in whole seconds
// Converts the time of the device's clock to the server's time zone, by which days change for all players.
DateTime GetCalculateDefinedCountryTime(DateTime date);
inline DateTime GameNow() {
  return GetCalculateDefinedCountryTime(LocalNow());
}
bool CheckTimeRange(DateTime start, DateTime end, DateTime date);
int NextDay(int day);
DateTime GetNextWeekday(DateTime start, int weekDay);
DateTime GetThisWeekMonday(DateTime date);
// Returns the time left until `end`, or until the next day that is marked with 1 if that comes first.
std::chrono::milliseconds GetCountinuousOpenTime(DateTime now, DateTime end,
                                                 const std::array<std::uint8_t, 7>& resetDays);
// Return that time of day on the game's clock.
DateTime GetDateTime(int hhmm); // today
DateTime GetDateTime(int weekDay, int hhmm); // today or later

} // namespace CommonMethod
