#include <gtest/gtest.h>

#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "kit/own_tables.h"

using namespace std::chrono_literals;
namespace CM = CommonMethod;

namespace {

DateTime At(std::string_view text) {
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
  const std::pair<DateTime, const char*> cases[] = {
      {CM::GetThisWeekMonday(At("2024-05-13 10:00:00")), "2024-05-13 00:00:00"},
      {CM::GetThisWeekMonday(At("2024-05-19 10:00:00")), "2024-05-13 00:00:00"},
      {CM::ConvertTimeStampToDateTime(86'400), "1970-01-02 00:00:00"},
  };
  for (const auto& [date, expected] : cases) EXPECT_EQ(FormatDate(date, "yyyy-MM-dd HH:mm:ss"), expected);
  EXPECT_EQ(CM::NextDay(6), 0);
  EXPECT_EQ(CM::GetUtcTimeStamp(), 1'715'754'600);
}

TEST_F(DatesTest, TheGamesHoursAreTheServersWhateverTheDevicesClockAndZone) {
  UI_ServerTime::SetServerTime(2 * 3600, 1'715'754'600);
  ::SetClock(At("2024-05-16 07:30:00"), 9h);
  EXPECT_EQ(CM::GameNow(), At("2024-05-15 08:30:00"));
  EXPECT_EQ(CM::GetUtcTimeStamp(), 1'715'754'600);
}

TEST_F(DatesTest, ContentsStayOpenUntilTheirResetDay) {
  const DateTime now = At("2024-05-15 15:30:00"), end = At("2024-05-20 00:00:00");
  EXPECT_EQ(CM::GetCountinuousOpenTime(now, end, {}), end - now);
  EXPECT_EQ(CM::GetCountinuousOpenTime(now, end, {0, 0, 0, 1, 0, 1, 0}), 32h + 30min); // until Friday
  EXPECT_EQ(CM::GetCountinuousOpenTime(now, At("2024-05-15 16:00:00"), {1, 1, 1, 1, 1, 1, 1}), 30min);
}
