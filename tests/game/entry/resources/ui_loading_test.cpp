/*
 * Checks that both loading pages lead to the scene they are given, that a missing scene ends at
 * the title, and that the tips turn with time and with a swipe. The scene tests let frames run and
 * watch the active scene. The tip test calls the page's own methods by hand, because the page
 * would otherwise move on.
 */
#include "entry/resources/ui_loading.h"

#include "entry/steps/create_dont_destroy.h"
#include "kit/headless_game.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

namespace {

class LoadingPage : public HeadlessGame {
 public:
  // Shows the loading page, and stops before the next scene.
  static void Open() {
    CreateDontDestroy::CreateDontDestroyObjects_Table();
    CreateDontDestroy::CreateDontDestroyObjects_UI();
    Frame();
    UI_Loading::nextSceneName = "Empty";
    LoadScene("Loading");
    Frame();
  }
  // Tips are told apart by objects named after their index, so the lowest index with such an
  // object counts.
  static int ShownTip() {
    for (int tip = 0; tip < TableManager::instance->tableDataLoadingInfo.GetCount(); ++tip) {
      if (FindObject(std::to_string(tip))) return tip;
    }
    return -1;
  }
};

} // namespace

TEST_F(LoadingPage, LeadsToTheNextSceneAlsoWithoutTips) {
  UI_Loading::LoadLevel("Empty", E_SceneType::NONE);
  Frame();
  EXPECT_EQ(ActiveScene(), "Loading");
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Empty"; }));

  UI_Loading_2::LoadLevel("Empty");
  Wait(1.2);
  EXPECT_EQ(ActiveScene(), "Loading_2");
  Wait(0.2);
  EXPECT_EQ(ActiveScene(), "Empty");
}

TEST_F(LoadingPage, ReturnsToTheTitleWhenTheSceneIsMissing) {
  ExpectError("there is no scene Nowhere");
  UI_Loading::LoadLevel("Nowhere", E_SceneType::NONE);
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Login"; }));
}

TEST_F(LoadingPage, TurnsItsTipsInTimeAndAtASwipe) {
  Open();
  UI_Loading& page = *FindInScene<UI_Loading>();
  const auto swipe = [&](float pixels) {
    PostInput(TouchEvent{0, TouchPhase::Began, {600, 400}});
    PostInput(TouchEvent{0, TouchPhase::Ended, {600 + pixels, 400}});
    for (int phase = 0; phase < 3; ++phase) {
      TakeInput();
      page.OnFrame();
    }
  };
  // Run no frame, or the next scene would begin.
  page.OnStart();
  const int first = ShownTip(), count = TableManager::instance->tableDataLoadingInfo.GetCount();
  ASSERT_GE(first, 0);
  swipe(50);
  EXPECT_EQ(ShownTip(), first);
  // 50 pixels are still too few and 51 turn back by one tip. Adding count keeps the index from
  // going negative: with 4 tips, 0 becomes (0 + 4 - 1) % 4 = 3.
  swipe(51);
  EXPECT_EQ(ShownTip(), (first + count - 1) % count);
  Time().delta = 5;
  page.OnFrame();
  EXPECT_EQ(ShownTip(), first);
}
