// Checks how often the client renews the data of the day after midnight.
#include "player/new_day.h"

#include <gmock/gmock.h>

#include "core/helpers/ui_server_time.h"
#include "kit/reconnect.h"
#include "kit/town_game.h"
#include "net/send_request.h"
#include "protocol/account/session.h"
#include "protocol/wire/protocol_ids.h"

namespace {

int renewals = 0;
// Registered for the whole run of the program, so other tests may raise the count too. That is why
// the test sets it to 0 first.
const DailyData counted([] { ++renewals; });

class NewDay : public TownGame {
 public:
  void BreakConnection() {
    Client().Close();
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    ASSERT_TRUE(InTime([this] { return !server.world.Playing().empty(); }));
  }
};

} // namespace

TEST_F(NewDay, RenewsTheDataUntilItsRequestsHaveArrived) {
  renewals = 0;
  const DateTime midnight = UI_ServerTime::ServerToday() + std::chrono::days(1);
  // Puts the clock five seconds before the server's midnight, using the difference because the two
  // clocks may be offset.
  SetClock(UniversalNow() + (midnight - UI_ServerTime::ServerNow()) - std::chrono::seconds(5));
  SendRequest(RequestServerGmtOffset(WorldMap_CM_Protocol::CM_SERVER_GMTOFF));
  // Each break makes the next renewal due, from 1 to 3.
  for (const int expected : {1, 2}) {
    ASSERT_TRUE(Within(30, [expected] { return renewals == expected; })) << expected;
    BreakConnection(); // the requests may have been lost
  }
  ASSERT_TRUE(Within(30, [] { return renewals == 3; }));
  // Without a break the data has time to arrive, so a later one must not renew it again.
  Wait(40);
  BreakConnection();
  Wait(20);
  EXPECT_EQ(renewals, 3);
}
