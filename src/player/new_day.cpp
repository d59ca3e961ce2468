#include "player/new_day.h"

#include <limits>
#include <optional>
#include <vector>

#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/ui_server_time.h"
#include "engine/base/game_time.h"
#include "net/game_server.h"
#include "net/when_reconnected.h"
#include "net/world_map_packet_manager.h"
#include "player/changes.h"

namespace {

std::vector<DailyData::Renew>& Renewals() {
  static std::vector<DailyData::Renew> all;
  return all;
}

void RenewAll() {
  for (const DailyData::Renew renew : Renewals()) renew();
  NotifyChanged(Change::Day);
}

class DayWatch : public Component {
 public:
  static void Describe(Kind<DayWatch>&) {}
  void OnCreate() override { day = Today(); }
  void OnFrame() override {
    if (const DateTime before = std::exchange(day, Today()); before < day) {
      mayBeLost = true;
      sureFrom = std::numeric_limits<double>::infinity();
      RenewSoon();
    }
    if (connection == GameServer().Connection() && !GameServer().isDisconnected &&
        Time().unscaledTime > sureFrom)
      mayBeLost = false;
    if (!renewal || Time().time < *renewal || !GlobalUtil::GetCheckWorldmap()) return;
    renewal.reset();
    WhenReconnected([this] { Renew(); });
  }

  // Waits at least some seconds, because the server's clock may be behind. Waits a random time, or all
  // clients would send their requests at once.
  void RenewSoon() { renewal = Time().time + Random(3.0f, 15.0f); }
  void RenewIfLost() {
    if (mayBeLost) RenewSoon();
  }

 private:
  // UI_ServerTime::ServerToday() would change in each frame, because it keeps the fraction of the second.
  static DateTime Today() { return std::chrono::floor<std::chrono::days>(UI_ServerTime::ServerNow()); }

  void Renew() {
    connection = GameServer().Connection();
    sureFrom = Time().unscaledTime + WorldMap_PacketManager::maxKeepAliveTime;
    RenewAll();
  }

  DateTime day;
  std::optional<double> renewal; // time at which the data is renewed
  bool mayBeLost = false; // true if the connection may have been dead when the client requested the data
  int connection = 0; // number of the connection on which the client has requested the data
  double sureFrom = 0; // time at which the client would have noticed that this connection was dead
};
COMPONENT(DayWatch);

DayWatch& Watch() {
  return LastingInstance<DayWatch>("DayWatch");
}

} // namespace

DailyData::DailyData(Renew renew) {
  Renewals().push_back(renew);
}

void RenewLostDailyData() {
  Watch().RenewIfLost();
}

void WatchForNewDays() {
  Watch();
}
