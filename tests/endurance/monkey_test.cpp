// MONKEY_SEED is the first seed, MONKEY_SEEDS their number, MONKEY_MINUTES the game time of each.
// With MONKEY_DIARY=1 the log is printed as it comes, with all that the monkey does.
#include "endurance/monkey.h"

#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "kit/road_game.h"

namespace {

class MonkeyPlay : public RoadGame, public testing::WithParamInterface<int> {
 protected:
  MonkeyPlay() {
    AllowErrors("= ClickedDecisionButton"); // what the panel says to deciding on no partner
    if (Setting("MONKEY_DIARY", 0)) SetLogSink({});
  }

  static std::string Stuck() {
    const auto picture = fmt::format("build/pictures/monkey_{}.png", GetParam());
    std::filesystem::create_directories("build/pictures");
    SaveBitmap(Look(), picture);
    return fmt::format("no way back to the town (see {}) from {}", picture, Monkey::Sight());
  }
};

TEST_P(MonkeyPlay, BreaksNothingAndFindsBackToTheTown) {
  constexpr double outingSeconds = 60;
  const int seed = GetParam(), heroClass = seed / 3 % 4;
  server.world.botCount = 2;
  // Of three monkeys one begins at the title, one as a newcomer and one as the veteran.
  if (seed % 3 == 1) ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer(heroClass));
  if (seed % 3 == 2) ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(heroClass));
  Monkey monkey(server, seed);
  if (seed % 3 == 0) monkey.Romp(outingSeconds / 2);
  ASSERT_TRUE(monkey.GoHome()) << Stuck();
  while (RealTime() < Setting("MONKEY_MINUTES", 1) * 60) {
    monkey.SetOut();
    monkey.Romp(outingSeconds);
    ASSERT_TRUE(monkey.GoHome()) << Stuck();
  }
}

const int firstSeed = Setting("MONKEY_SEED", 0);
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyPlay,
                         testing::Range(firstSeed, firstSeed + Setting("MONKEY_SEEDS", 3)));

} // namespace
