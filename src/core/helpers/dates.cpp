/*
 * Converts between dates and seconds since the epoch, and does calendar arithmetic for the game's
 * clock. The time of the device passes through GetCalculateDefinedCountryTime to become GameNow,
 * on which both forms of GetDateTime build. The other calendar functions take dates as they are
 * and convert no time zones.
 */
#include "core/helpers/dates.h"

#include "core/helpers/ui_server_time.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"

using namespace std::chrono;

namespace {

constexpr DateTime epoch(std::chrono::milliseconds(0));

DateTime Midnight(DateTime date) {
  return floor<days>(date);
}

// 0 is Sunday.
int WeekDay(DateTime date) {
  return static_cast<int>(weekday(floor<days>(date)).c_encoding());
}

} // namespace

double CommonMethod::ConvertDateTimeToTimeStamp(DateTime date) {
  return duration<double>(date - epoch).count();
}

DateTime CommonMethod::ConvertTimeStampToDateTime(std::uint64_t seconds) {
  constexpr std::uint64_t endOfYear9999 = 253'402'300'799;
  // The limit applies before the conversion to a signed count, in which a huge value could turn
  // negative.
  return epoch + std::chrono::seconds(std::min(seconds, endOfYear9999));
}

double CommonMethod::GetUtcTimeStamp() {
  return ConvertDateTimeToTimeStamp(floor<seconds>(UI_ServerTime::UniversalNow()));
}

DateTime CommonMethod::GetCalculateDefinedCountryTime(DateTime date) {
  // Cancels an error of the device's clock: if it is 5 minutes slow, 5 minutes are added.
  const auto clockError = UI_ServerTime::UniversalNow() - ::UniversalNow();
  const auto ahead = UI_ServerTime::AheadOfUniversal();
  // The system variable serves only while UI_ServerTime has no offset.
  return ToUniversal(date) + clockError +
         (ahead ? *ahead : hours(SystemVariable(VariableId::hoursFromUniversalTime)));
}

bool CommonMethod::CheckTimeRange(DateTime start, DateTime end, DateTime date) {
  return start <= date && date <= end;
}

int CommonMethod::NextDay(int day) {
  return day >= 6 ? 0 : day + 1;
}

DateTime CommonMethod::GetNextWeekday(DateTime start, int weekDay) {
  // Adding 7 keeps the remainder from going negative: from Friday to Monday, (1 - 5 + 7) % 7 is 3
  // days. The same week day gives 0, and the time of day is kept.
  return start + days((weekDay - WeekDay(start) + 7) % 7);
}

DateTime CommonMethod::GetThisWeekMonday(DateTime date) {
  // Weeks end with Sunday, so a Sunday goes back 6 days and a Monday none.
  return Midnight(date) - days((WeekDay(date) + 6) % 7);
}

milliseconds CommonMethod::GetCountinuousOpenTime(DateTime now, DateTime end,
                                                  const std::array<std::uint8_t, 7>& resetDays) {
  DateTime reset = Midnight(now);
  int day = WeekDay(reset);
  for (std::size_t i = 0; i < resetDays.size(); ++i) {
    // The search starts with tomorrow, so a mark on today's week day counts only a week later.
    // From Monday 10:00 with Wednesday marked, 38 hours are left, unless `end` comes first.
    reset += days(1);
    day = NextDay(day);
    if (resetDays[static_cast<std::size_t>(day)] == 1) return std::min(reset, end) - now;
  }
  return end - now;
}

DateTime CommonMethod::GetDateTime(int hhmm) {
  // Splits the number by its decimal digits: 930 gives 9 hours and 30 minutes.
  return Midnight(GameNow()) + hours(hhmm / 100) + minutes(hhmm % 100);
}

DateTime CommonMethod::GetDateTime(int weekDay, int hhmm) {
  return GetNextWeekday(GetDateTime(hhmm), weekDay);
}
