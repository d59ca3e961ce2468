// Changes of scene and windows must not leak memory. SCENE_CHANGES and WINDOWS are the least numbers of them;
// long tests use 200 and 1000.
#include <malloc.h>

#include "endurance/setting.h"
#include "engine/scene/assets.h"
#include "entry/steps/entry_manager.h"
#include "kit/trial_game.h"
#include "kit/window_game.h"
#include "practice/guilds/guilds.h"
#include "practice/single/arena.h"
#include "practice/world/travel/travel.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"

#ifndef __has_feature // only Clang and GCC 14 know it
#define __has_feature(name) 0
#endif
#if __has_feature(address_sanitizer)
extern "C" std::size_t __sanitizer_get_current_allocated_bytes(); // GCC has no header with it
#endif

namespace {

// Returns the memory of client and server together.
std::int64_t BytesInUse() {
#if __has_feature(address_sanitizer)
  return __sanitizer_get_current_allocated_bytes();
#else
  return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

// Sounds and pictures are counted separately: each is loaded once, but it is random which of them a fight or
// a loading page needs.
struct Weight {
  Weight() {
    for (const auto& asset : LoadedAssets()) assets += asset->MemorySize();
    rest = BytesInUse() - assets;
  }

  std::int64_t assets = 0, rest = 0;
  std::size_t components = FindAllInScene<Component>(true).size();
};

class SceneChanges : public TrialGame {
 protected:
  static constexpr std::string_view town = "Level_ComLobby_A";

  void Visit(std::string_view scene) {
    ASSERT_TRUE(Reaches(scene)) << "not " << scene << " but " << ActiveScene();
    Frame(30, 0.1);
    ++changes;
  }
  void Warp(std::int32_t region, std::string_view scene) {
    practice::SendRegionWarp(server.world, Client(), region, practice::StartOf(region));
    Visit(scene);
  }
  // Goes from a game mode's lobby into a fight, and from the middle of the fight to the town.
  void Fight(SingleDungeonType content, const std::vector<std::string_view>& taps) {
    practice::EntriesOf(*Client().player, content).freePlays = 5;
    for (const std::string_view button : taps) Choose(button);
    AwaitRun();
    Leave();
  }
  void Leave() {
    Visit(ActiveScene());
    Frame(30, 0.1);
    CommonMethod::GotoLobby();
    Visit(town);
  }

  void TourOfArenaAndTrials() {
    practice::StandingOf(*Client().player) = {}; // otherwise he would run out of opponents
    EnterContent(SingleDungeonType::HEROCOMBAT);
    Visit("Level_Pve_01");
    Fight(SingleDungeonType::HEROCOMBAT, {"Fight", "ChallengeReady/StartButton"});
    for (const Trial& trial : {tower, defence, memory}) {
      Enter(trial);
      ++changes;
      Fight(trial.content, trial.taps);
    }
  }
  // Visits every other kind of scene.
  void Tour() {
    Warp(2001, "Level_Mmo01_A");
    Warp(2100, town);
    Town().OnClickGoToLobby();
    Visit("Lobby");
    TapWhenShown("UI/Menu/Town");
    Visit(town);
    EnterContent(SingleDungeonType::STORY);
    Visit("StageSelectTemp4");
    Start(101);
    Leave();
    EntryManager::GoToLogin();
    Visit("Login");
    SignIn(Who::Veteran);
    TapWhenShown("ButtonTouch");
    Visit("CharacterSelect_Renewal");
    TapWhenShown("Btn_Select");
    Visit(town);
  }

  // Opens everything that the town's main menu offers, and closes it with the back key.
  void OpenWindows() {
    using enum eEventDelegate;
    for (const auto& [name, entry] : EnumTableOf<eEventDelegate>().Entries()) {
      const auto window = eEventDelegate(entry);
      if (window == CHARACTER_CHANGE || window == GUILD_LOBBY) continue;
      UI_MainCategory::instance->ExecuteEvent(window);
      Frame(8, 0.25);
      int steps = 0;
      for (; TakeExitPopup() == EXIT_POPUP_TYPE::NONE && steps < 10; ++steps) {
        Back();
        Frame(2, 0.25);
      }
      ASSERT_LT(steps, 10) << name;
      ++changes;
    }
  }

  // Runs the tour once before measuring. The first tour loads what stays in memory, above all templates.
  void ExpectNoGrowth(const std::function<void()>& tour, const char* setting = "SCENE_CHANGES") {
    constexpr std::int64_t kilobyte = 1024;
    const auto weighAfterTour = [&] {
      tour();
      log = std::vector<std::string>();
      return Weight();
    };
    const Weight first = weighAfterTour();
    fmt::print("{} changes: {} bytes, and {} of assets\n", changes, first.rest, first.assets);
    const int wanted = Setting(setting, changes + 1);
    while (changes < wanted && !HasFailure()) {
      const Weight now = weighAfterTour();
      fmt::print("{} changes: {} bytes ({:+}), and {} of assets ({:+})\n", changes, now.rest,
                 now.rest - first.rest, now.assets, now.assets - first.assets);
      EXPECT_EQ(now.components, first.components);
      EXPECT_LT(now.rest - first.rest, 128 * kilobyte); // templates of effects that first appear in this tour
      EXPECT_LT(now.assets - first.assets, 6000 * kilobyte);
    }
  }

  int changes = 0;
};

// Separate suites, so that they run at the same time.
using SceneChangesInTrials = SceneChanges;
using WindowChanges = SceneChanges;

TEST_F(SceneChanges, LeaveMemoryWhereItWasAfterTheTwentieth) {
  Tour(); // some objects that stay are only created at the second visit
  ExpectNoGrowth([this] { Tour(); });
}

TEST_F(SceneChangesInTrials, LeaveMemoryWhereItWasAfterTheTwelfth) {
  ExpectNoGrowth([this] { TourOfArenaAndTrials(); });
}

TEST_F(WindowChanges, LeaveMemoryWhereItWasAfterTheSecondRound) {
  practice::FoundGuild(server.world, "Openers", Client().player);
  OpenWindows(); // by then, everything that the windows share has its full size
  ExpectNoGrowth([this] { OpenWindows(); }, "WINDOWS");
}

} // namespace
