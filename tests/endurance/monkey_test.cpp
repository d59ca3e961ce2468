// MONKEY_SEED is the first seed, MONKEY_SEEDS the number of seeds, and MONKEY_MINUTES the game time for each.
// With MONKEY_DIARY=1, the log with everything that the monkey does is printed at once.
#include "endurance/monkey.h"

#include <gmock/gmock.h>

#include "endurance/setting.h"
#include "engine/base/game_time.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/widgets/touch_area.h"
#include "features/chat/ui_chatting.h"
#include "kit/practice_game.h"
#include "kit/temporary_folder.h"
#include "player/account/user_info.h"
#include "practice/bundle_packer.h"
#include "tables/rows/kinds/wealth_type.h"

namespace {

namespace fs = std::filesystem;

// The client starts as a player's does, in its first scene.
class MonkeyGame : public TemporaryFolder, public PracticeGame {
 protected:
  enum Account { newcomer, veteran };

  explicit MonkeyGame(int seed = 0) : PracticeGame(path), seed(seed), monkey(server, seed) {
    // Errors that are no faults: the player decides without having chosen a partner, or opens the world map
    // in a dungeon, which has none.
    AllowErrors("= ClickedDecisionButton");
    AllowErrors("WorldMapPopupDataSetting - TableDataBaseMap");
    if (Setting("MONKEY_DIARY", 0)) SetLogSink({});
    fs::copy("practice/patch", path);
    server.world.botCount = 2;
    server.world.daysAhead = std::chrono::days(4); // on a Sunday both weekly trials are open
    monkey.account = veteran;
    Speak(e_Game_language::ENGLISH);
    Store().SetInt("first_keyCheck", 1);
    if (seed % 2 == 1) PlayInKw();
    GameSetting::GetInstance().showLogo = GameSetting::GetInstance().useAssetBundle = false;
    LoadScene("GameOption");
  }
  ~MonkeyGame() override { LogInformation("{}", monkey.Report()); }

  static void Speak(e_Game_language language) { Store().SetInt("LANGUAGE", static_cast<int>(language)); }

  // Starts with terms to accept and bundles to download.
  void StartForTheFirstTime() {
    fs::remove_all(DataFolder() / "bundles");
    ASSERT_TRUE(practice::PackBundles("bundles", path));
    SetAssetFolders({ASSETS});
    Store().Delete("first_keyCheck");
    GameSetting::GetInstance().showLogo = GameSetting::GetInstance().useAssetBundle = true;
  }

  testing::AssertionResult GetsHome() {
    if (monkey.GoHome()) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "no way to the town from " << Sight();
  }

  // Returns the widgets that can be touched now, and saves a picture of the screen.
  std::string Sight() const {
    const auto picture = fmt::format("build/pictures/monkey_{}.png", seed);
    fs::create_directories("build/pictures");
    SaveBitmap(Look(), picture);
    return fmt::format("{} (see {})", Monkey::Sight(), picture);
  }

  const int seed;
  Monkey monkey;
};

class MonkeyPlay : public testing::WithParamInterface<int>, public MonkeyGame {
 protected:
  MonkeyPlay() : MonkeyGame(GetParam()) {
    AllowErrors("given up after 3 tries"); // some of the server's faults last longer than the client tries
    // Errors that damaged messages cause.
    AllowErrors("too short for what it should hold");
    AllowErrors("there is no text 65535");
  }
};

TEST_P(MonkeyPlay, BreaksNothingAndFindsBackToTheTown) {
  constexpr double outingSeconds = 45;
  // The edition depends on `seed % 2`. With these divisors, each setting occurs in both editions.
  if (seed % 3 == 0) monkey.account = newcomer;
  server.world.greetsNewcomers = server.world.givesQuests = seed % 6 < 2;
  if (seed % 5 % 2 == 0) Speak(e_Game_language::KOREA);
  if (seed % 7 % 4 == 0) {
    ASSERT_NO_FATAL_FAILURE(StartForTheFirstTime());
    monkey.Romp(outingSeconds / 2);
  }
  ASSERT_TRUE(GetsHome());
  int outing = 0;
  do {
    monkey.SetOut();
    monkey.Romp(outing++ % 3 == 0 ? outingSeconds : outingSeconds / 5);
    ASSERT_TRUE(GetsHome());
  } while (RealTime() < Setting("MONKEY_MINUTES", 1) * 60);
  monkey.makesTrouble = false;
  // Choosing a hero loads everything again. A party that is about to travel forbids that for a minute, and a
  // late message can cover the menu.
  bool isReloaded = false;
  for (const double end = RealTime() + 90; !isReloaded && RealTime() < end;) {
    isReloaded = monkey.Follow(Monkey::outings[1]);
    ASSERT_TRUE(GetsHome());
  }
  EXPECT_TRUE(isReloaded) << Sight();
  EXPECT_EQ(monkey.Differences(), "");
}

const int firstSeed = Setting("MONKEY_SEED", 0);
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyPlay,
                         testing::Range(firstSeed, firstSeed + Setting("MONKEY_SEEDS", 3)));

// A few seeds reach only a few scenes. These tours visit all of them, and fail if a way no longer leads
// there. CI doesn't choose their seed: a monkey that fills the bag or hides the chat can block a later way.
class MonkeyTour : public MonkeyGame {
 protected:
  MonkeyTour() : MonkeyGame(Setting("MONKEY_TOUR_SEED", 0)) {}

  void Tour(std::size_t first, std::size_t end) {
    monkey.makesTrouble = false;
    ASSERT_TRUE(GetsHome());
    for (const Monkey::Outing& outing : std::span(Monkey::outings).subspan(first, end - first)) {
      EXPECT_TRUE(monkey.Follow(outing)) << "not " << outing.scene << outing.window << " but " << Sight();
      monkey.Romp(Setting("MONKEY_TOUR_SECONDS", 8));
      ASSERT_TRUE(GetsHome());
      EXPECT_EQ(monkey.Differences(), "");
    }
    EXPECT_FALSE(Logged("hasn't answered for")) << "though it has answered all";
  }
};

// Separate suites, so that they run at the same time.
using MonkeyInTowns = MonkeyTour;
using MonkeyInFields = MonkeyTour;
using MonkeyInStages = MonkeyTour;
using MonkeyInGuild = MonkeyTour;
using MonkeyInLessons = MonkeyTour;
using MonkeyAtWindows = MonkeyTour;
using MonkeyAtBooks = MonkeyTour;

TEST_F(MonkeyInTowns, ComesAndGoes) {
  Tour(0, 5);
}

TEST_F(MonkeyInFields, ComesAndGoes) {
  Tour(5, 14);
}

TEST_F(MonkeyInStages, ComesAndGoes) {
  Tour(14, 22);
}

TEST_F(MonkeyInGuild, ComesAndGoes) {
  Tour(22, 33);
}

TEST_F(MonkeyInLessons, ComesAndGoes) {
  Tour(33, 35);
}

TEST_F(MonkeyAtWindows, ComesAndGoes) {
  Tour(35, 56);
}

TEST_F(MonkeyAtBooks, ComesAndGoes) {
  Tour(56, Monkey::outings.size());
}

// Shows that the monkey's checks can fail.
using MonkeyNotices = MonkeyGame;

TEST_F(MonkeyNotices, GoldOfWhichTheServerKnowsNothing) {
  ASSERT_TRUE(GetsHome());
  UserInfo::instance().SetGoods(WealthType::Gold, 1);
  EXPECT_THAT(monkey.Differences(), testing::StartsWith("Gold: 1 instead of "));
}

TEST_F(MonkeyNotices, AButtonThatThrowsAndATownInWhichNobodyCanWalk) {
  monkey.makesTrouble = false;
  ASSERT_TRUE(GetsHome());
  const auto cover =
      Interface(R"(<panel at="Cover" depth="2000"/><button at="Cover/Trap" size="4000 4000"/>)");
  UI_Chatting::instance->Object().SetActive(false); // the chat lies above all covers
  cover->GetBelow<TouchArea>()->click.Add([] { throw std::runtime_error("Deliberate"); });
  ExpectError("Deliberate");
  EXPECT_FALSE(monkey.GoHome(20));
}

} // namespace
