// The connection fails for 1 to 60 s, whatever the player is doing. OUTAGE_SEED is the first seed,
// OUTAGE_SEEDS the number of seeds, and OUTAGES the number of failures for each. MONKEY_DIARY=1 prints them.
#include "endurance/monkey.h"
#include "endurance/setting.h"
#include "kit/town_game.h"
#include "practice/guilds/guilds.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"

namespace {

using enum practice::Fault::Kind;

class Outages : public TownGame, public testing::WithParamInterface<int> {
 protected:
  Outages() {
    if (Setting("MONKEY_DIARY", 0)) SetLogSink({});
    monkey.account = static_cast<std::size_t>(Who::Veteran);
    monkey.makesTrouble = false;
    AllowErrors("given up after 3 tries");
  }
  double Between(double least, double most) { return std::uniform_real_distribution(least, most)(chance); }

  // Either messages are delayed until the end, or the connections close and no new ones are possible.
  void CutTheLine() {
    const double seconds = Between(1, 60);
    const bool ends = chance() % 2;
    LogInformation("The line is dead for {:.0f} s{}", seconds, ends ? ", and ends" : "");
    for (practice::ServicePorts* service :
         std::initializer_list<practice::ServicePorts*>{&server.world, &server.chat, &server.signIn}) {
      service->Misbehave({.kind = ends ? dropped : late, .seconds = seconds});
      if (ends) service->Misbehave({.kind = refused, .seconds = seconds});
    }
  }

  std::mt19937 chance{static_cast<std::uint32_t>(GetParam())};
  Monkey monkey{server, static_cast<std::uint32_t>(GetParam())};
};

TEST_P(Outages, LeaveAWayOnFromEveryWindow) {
  const auto& windows = EnumTableOf<eEventDelegate>().Entries();
  practice::FoundGuild(server.world, "Outcasts", Client().player);
  const int outages = Setting("OUTAGES", 1);
  for (int number = 0; number < outages; ++number) {
    const auto& [name, window] =
        windows[static_cast<std::size_t>(GetParam() * outages + number) % windows.size()];
    UI_MainCategory::instance->ExecuteEvent(eEventDelegate(window));
    monkey.Romp(Between(0, 8));
    CutTheLine();
    monkey.Romp(Between(0, 60));
    ASSERT_TRUE(monkey.GoHome()) << name << ": no way on from " << Monkey::Sight();
  }
}

const int firstSeed = Setting("OUTAGE_SEED", 0);
INSTANTIATE_TEST_SUITE_P(Seeds, Outages, testing::Range(firstSeed, firstSeed + Setting("OUTAGE_SEEDS", 2)));

} // namespace
