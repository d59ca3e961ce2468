// SCENE_CHANGES says how many there are; tests of endurance take 200.
#include <malloc.h>

#include "core/common_method.h"
#include "endurance/setting.h"
#include "engine/scene/assets.h"
#include "kit/stage_game.h"
#include "practice/world/travel.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

namespace {

// Of client and server together.
std::int64_t BytesInUse() {
#if __has_feature(address_sanitizer)
  return __sanitizer_get_current_allocated_bytes();
#else
  return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

// Sounds and pictures are weighed apart: each is kept once, and chance says which a fight or a loading page
// asks for.
struct Weight {
  Weight() {
    for (const auto& asset : LoadedAssets()) assets += asset->MemorySize();
    rest = BytesInUse() - assets;
  }

  std::int64_t assets = 0, rest = 0;
  std::size_t components = FindAllInScene<Component>(true).size();
};

class SceneChanges : public StageGame {
 protected:
  static constexpr int changesInATour = 10;
  static constexpr std::string_view town = "Level_ComLobby_A";

  void SetUp() override { TownGame::SetUp(); }

  static void Visit(std::string_view scene) {
    ASSERT_TRUE(Reaches(scene)) << "not " << scene << " but " << ActiveScene();
    Frame(30, 0.1);
  }
  void Warp(std::int32_t region, std::string_view scene) {
    practice::SendRegionWarp(server.world, Guest(), region, practice::StartOf(region));
    Visit(scene);
  }

  // Through every kind of scene, and back.
  void Tour() {
    Warp(2001, "Level_Mmo01_A");
    Warp(2100, town);
    Town().OnClickGoToLobby();
    Visit("Lobby");
    TapWhenShown("UI/Menu/Town");
    Visit(town);
    SupportManager::instance->OnClickStory();
    Visit("StageSelectTemp4");
    Start(101);
    Frame(60, 0.1);
    CommonMethod::GotoLobby();
    Visit(town);
    SupportManager::instance->GoToLogin();
    Visit("Login");
    SignIn(Who::Veteran);
    TapWhenShown("ButtonTouch");
    Visit("CharacterSelect_Renewal");
    TapWhenShown("Btn_Select");
    Visit(town);
    log = std::vector<std::string>();
  }
};

TEST_F(SceneChanges, LeaveMemoryWhereItWasAfterTheTenth) {
  constexpr std::int64_t kilobyte = 1024;
  ASSERT_NO_FATAL_FAILURE(Tour());
  const Weight tenth;
  for (int done = 2 * changesInATour; done <= Setting("SCENE_CHANGES", 20); done += changesInATour) {
    ASSERT_NO_FATAL_FAILURE(Tour());
    const Weight now;
    fmt::print("{} changes: {} bytes ({:+}), and {} of assets ({:+})\n", done, now.rest,
               now.rest - tenth.rest, now.assets, now.assets - tenth.assets);
    EXPECT_EQ(now.components, tenth.components);
    EXPECT_LT(now.rest - tenth.rest, 128 * kilobyte); // the templates of effects that are new to it
    EXPECT_LT(now.assets - tenth.assets, 6000 * kilobyte);
  }
}

} // namespace
