/*
 * Checks the date helpers against a clock that the tests set themselves. They cover weeks and
 * weekdays, the server's time, reset days and the hours of the guild war. The fixture sets the
 * device's clock and the server's together, and tests that need them to differ set only one of
 * them.
 */
#include <gtest/gtest.h>

#include "core/helpers/check_date_time_range.h"
#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "kit/own_tables.h"

using namespace std::chrono_literals;
namespace CM = CommonMethod;

namespace {

DateTime At(std::string_view text) {
  // Throws if the text doesn't fit the format, so a mistyped date can't pass unnoticed.
  return ParseDate(text, "yyyy-MM-dd HH:mm:ss").value();
}

// The test's time is Wednesday, half past three in the afternoon. The device's clock is nine hours ahead of
// universal time.
class DatesTest : public OwnTables {
 public:
  DatesTest() { SetClock(At("2024-05-15 06:30:00"), 9h); }

  // Also sets the server's clock.
  static void SetClock(DateTime universal, std::chrono::minutes aheadOfUniversal) {
    ::SetClock(universal, aheadOfUniversal);
    UI_ServerTime::SetServerTime(0, 0);
  }
};

} // namespace

TEST_F(DatesTest, WeeksAndDays) {
  // Sunday the 19th still belongs to the week of Monday the 13th. GetNextWeekday keeps the hour
  // and returns the same day if the weekday fits, so Wednesday stays the 15th and Tuesday becomes
  // the 21st. GetDateTime reads 930 as 9:30, and 5 with weekday 0 as five past midnight on Sunday.
  const std::pair<DateTime, const char*> cases[] = {
      {CM::GetThisWeekMonday(At("2024-05-13 10:00:00")), "2024-05-13 00:00:00"},
      {CM::GetThisWeekMonday(At("2024-05-19 10:00:00")), "2024-05-13 00:00:00"},
      {CM::GetNextWeekday(At("2024-05-15 10:00:00"), 3), "2024-05-15 10:00:00"},
      {CM::GetNextWeekday(At("2024-05-15 10:00:00"), 2), "2024-05-21 10:00:00"},
      {CM::GetDateTime(930), "2024-05-15 09:30:00"},
      {CM::GetDateTime(0, 5), "2024-05-19 00:05:00"},
      {CM::ConvertTimeStampToDateTime(86'400), "1970-01-02 00:00:00"},
  };
  for (const auto& [date, expected] : cases) EXPECT_EQ(FormatDate(date, "yyyy-MM-dd HH:mm:ss"), expected);
  // Days count from 0 for Sunday, so Saturday wraps round to 0.
  EXPECT_EQ(CM::NextDay(6), 0);
  EXPECT_EQ(CM::GetUtcTimeStamp(), 1'715'754'600);
}

TEST_F(DatesTest, TheGamesHoursAreTheServersWhateverTheDevicesClockAndZone) {
  // The server is two hours ahead of universal time, and its stamp is 06:30, which makes 08:30.
  // The device's clock, set a day and an hour later, must not matter.
  UI_ServerTime::SetServerTime(2 * 3600, 1'715'754'600);
  ::SetClock(At("2024-05-16 07:30:00"), 9h);
  EXPECT_EQ(CM::GameNow(), At("2024-05-15 08:30:00"));
  EXPECT_EQ(CM::GetUtcTimeStamp(), 1'715'754'600);
}

TEST_F(DatesTest, ContentsStayOpenUntilTheirResetDay) {
  const DateTime now = At("2024-05-15 15:30:00"), end = At("2024-05-20 00:00:00");
  // Without a reset day, the contents stay open until their end.
  EXPECT_EQ(CM::GetCountinuousOpenTime(now, end, {}), end - now);
  // The flags start with Sunday, so Wednesday and Friday are set. Today's own flag doesn't close
  // anything, and midnight before Friday is 8.5 + 24 hours away.
  EXPECT_EQ(CM::GetCountinuousOpenTime(now, end, {0, 0, 0, 1, 0, 1, 0}), 32h + 30min); // until Friday
  // The end comes before the next reset day, so it decides.
  EXPECT_EQ(CM::GetCountinuousOpenTime(now, At("2024-05-15 16:00:00"), {1, 1, 1, 1, 1, 1, 1}), 30min);
}

TEST_F(DatesTest, TheGuildWarIsLookedUpNowAndThen) {
  Publisher("System_Variable",
            "5114,,9\n2017,,1500\n2020,,0\n2022,,10\n2025,,20\n2500,,6\n2501,,2000\n2502,,30\n2505,,60\n");
  Load();
  const auto [start, end] = CheckDateTimeRange::GetGuildWarOccupyDateTime();
  EXPECT_EQ(start, At("2024-05-18 20:30:00"));
  EXPECT_EQ(end, At("2024-05-18 21:30:00"));

  CheckDateTimeRange guildWar;
  // Takes the function and not its result, so the range can be looked up anew every 5 seconds.
  guildWar.Set(CheckDateTimeRange::GetGuildWarDateTime, 5);
  EXPECT_FALSE(guildWar.CheckTimeRangePeriodically());
  // At 15:30:00 the war wasn't on, but 15 seconds earlier it is.
  SetClock(At("2024-05-15 15:29:45"), 9h);
  // Lets more than the 5 seconds pass, so the next check looks again.
  Frame(1, 6);
  EXPECT_TRUE(guildWar.CheckTimeRangePeriodically());
  SetClock(At("2024-05-15 16:00:00"), 9h);
  EXPECT_TRUE(guildWar.CheckTimeRangePeriodically()); // the result is only updated every few seconds
  Frame(1, 6);
  EXPECT_FALSE(guildWar.CheckTimeRangePeriodically());
}
