// Runs the practice server in real time, with twenty players who run and buy potions in a meadow with a
// hundred bots. Compares its longest update without saving (Saves/0) and with it (Saves/1), which should take
// no longer.
#include <benchmark/benchmark.h>

#include <thread>

#include "engine/host/traffic.h"
#include "engine/scene/assets.h"
#include "net/server_connector.h"
#include "practice/practice_server.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_CM_Protocol;

constexpr std::int32_t meadow = 2001;
constexpr int players = 20, bots = 100, seconds = 20, updatesPerSecond = 60;

class Runner {
 public:
  // The hero is already grown, and stands in the meadow.
  Runner(practice::PracticeServer& server, int number) {
    const auto account = server.realm.SignIn(fmt::format("2 of channel {}", number));
    server.realm.LetIn(*account, 1);
    practice::Player& player = *account->players.at(1);
    player.Choose(player.leader);
    const auto offset = static_cast<float>(number);
    player.whereabouts = {.region = meadow, .position = {100 + offset, 100}};
    player.location.position = player.whereabouts->position;
    connector.Join("127.0.0.1", server.world.Port());
    while (!connector.IsConnect()) server.Update(0);
    Request_AccountCheckIn checkIn(FIELD_CM_ACCOUNT_CHECKIN);
    checkIn.accountID = account->id;
    checkIn.tokenKey = account->token;
    Send(checkIn);
    Send(Request_ReloadFieldInfo(FIELD_CM_ZONE_ALLINFO_RELOAD));
  }

  void Act(int update) {
    if (update % 12 == 0) {
      Request_Move move(update % 120 == 0 ? FIELD_CM_MOVE_START : FIELD_CM_UPDATE_POSITION);
      move.pos = {100 + static_cast<float>(update % 120) / 12, 100};
      move.dir = {1, 0};
      Send(move);
    }
    if (update % updatesPerSecond == 0) {
      Request_Shop_Buy buy(CM_SHOP_BUY);
      buy.m_nShopVersion = 1;
      buy.m_nShopID = 23001;
      buy.m_nShopType = ShopType::NORMAL;
      buy.m_nPayType = 1;
      buy.m_nBuyQty = 1;
      Send(buy);
    }
    connector.TakeMessages();
  }

 private:
  void Send(RequestPacket&& request) { Send(request); }
  void Send(RequestPacket& request) { connector.Send(*Encode(request)); }

  ServerConnector connector;
};

// The computing time of this thread in seconds, which other programs on the machine don't lengthen.
double OwnTime() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

void Saves(benchmark::State& state) {
  SetAssetFolders({"assets"});
  const auto folder = std::filesystem::current_path() / "build/server_bench";
  std::filesystem::remove_all(folder);
  practice::PracticeServer server("practice/patch");
  if (state.range(0) != 0) server.RememberIn(folder / "memory.sqlite");
  server.world.botCount = bots;
  std::vector<std::unique_ptr<Runner>> runners;
  for (int i = 0; i < players; ++i) runners.push_back(std::make_unique<Runner>(server, i));
  // All players arrive at once, and are saved completely for the first time.
  for (int i = 0; i < 3 * updatesPerSecond; ++i) {
    WaitForSockets();
    server.Update(1.0 / updatesPerSecond);
  }
  double longest = 0, sum = 0;
  int count = 0;
  for (auto _ : state) {
    for (int i = 0; i < seconds * updatesPerSecond; ++i) {
      for (const auto& runner : runners) runner->Act(i);
      std::this_thread::sleep_for(std::chrono::milliseconds(1000 / updatesPerSecond));
      const double begin = OwnTime();
      server.Update(1.0 / updatesPerSecond);
      const double took = OwnTime() - begin;
      longest = std::max(longest, took);
      sum += took;
      ++count;
    }
  }
  state.counters["longest_ms"] = longest * 1000;
  state.counters["mean_ms"] = sum / count * 1000;
  runners.clear();
}
BENCHMARK(Saves)->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
