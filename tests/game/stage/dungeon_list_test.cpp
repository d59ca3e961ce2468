/*
 * Opens the list of dungeons in the town and checks which rows are locked, how newly opened rows
 * are presented and what closing the list leads to. Each test starts as a newcomer whose hero has
 * already appeared. Tests raise the level directly, then open the list and look at its rows at
 * chosen moments, so the waits between the steps are part of what is tested.
 */
#include "engine/scene/scene.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/quest/quest_guide_manager.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/player/hero.h"
#include "stage/run/single_dungeon_data.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/ui_main_category.h"
#include "world/windows/ui_world_map.h"

namespace {

class DungeonList : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
    ASSERT_TRUE(InTime([] { return TownGame::Hero() != nullptr; }));
    Frame(5);
  }
  // The wait is short enough that an unlocking which begins with the opening is still under way on
  // return.
  static void Open() {
    UI_MainCategory::instance->OnDungeonSingle();
    Wait(0.4);
  }
  static void Close() {
    Tap("group_bg/ButtonClose");
    Wait(0.4);
  }
  static bool IsLocked(int row) { return IsShown(fmt::format("ScrollView/{}/Frame/lock", row)); }
};

TEST_F(DungeonList, RowsAreLockedByLevelAndOnlyOpenOnesHaveARedDot) {
  // Both dungeons get the same counts, so only the lock can explain why just one of them has a red
  // dot.
  for (const auto type : {SingleDungeonType::STORY, SingleDungeonType::TRIALTOWER})
    UserInfo::instance().SetDungeonPlayCount(type, 2, 0);
  Open();
  ExpectGoodLooks();
  EXPECT_FALSE(IsLocked(0));
  EXPECT_EQ(TextAt("ScrollView/1/Frame/lock/lbl_title"), "Opens at level 10");
  EXPECT_TRUE(IsShown("ScrollView/0/Frame/window/spt_dirty"));
  EXPECT_FALSE(IsShown("ScrollView/1/Frame/window/spt_dirty"));
  EXPECT_FALSE(EnterContent(SingleDungeonType::TRIALTOWER));

  // A tap on a locked row must leave the list usable, as the next tap has to reach the open row.
  Tap("ScrollView/1/Frame/window");
  Wait(0.4);
  Tap("ScrollView/0/Frame/window");
  EXPECT_TRUE(InTime([] { return ActiveScene() == "StageSelectTemp4"; }));
  EXPECT_EQ(SingleDungeonData::instance().PlayStage, 101);
}

TEST_F(DungeonList, ALostConnectionIsAskedAboutThoughTheListSlidesOut) {
  static constexpr std::string_view reconnect = "UI_PopupExit/Frame/Left";
  Open();
  Client(UserInfo::instance().Account().NickName).Close();
  ASSERT_TRUE(InTime([] { return IsShown(reconnect); }));
  // Gives the list time to slide out. The question must still be there to be tapped afterwards.
  Wait(2);
  Tap(reconnect);
  EXPECT_TRUE(InTime([] { return IsShown("btn_Extend"); })) << "back in the town";
}

TEST_F(DungeonList, EachUnlockingIsShownOnceAndHoldsTheListUp) {
  UserInfo::instance().SetLevel(10); // high enough to open five rows
  Open();
  EXPECT_TRUE(IsLocked(1));
  // Rows open one after another: row 1 is done by now, while row 3 is still waiting for its turn.
  // Input stays blocked until the last one has been shown.
  Wait(4);
  EXPECT_FALSE(IsLocked(1));
  EXPECT_TRUE(IsLocked(3));
  Frame(150, 0.1);
  EXPECT_TRUE(IsShown("bg_InputLimit"));
  Wait(1.5);
  EXPECT_FALSE(IsShown("bg_InputLimit"));
  EXPECT_FALSE(IsLocked(6));

  Close();
  EXPECT_TRUE(MayBeInterrupted());
  Open();
  // On the second opening the rows are open at once and nothing blocks input. Row 2 needs more
  // than level 10, so the open rows aren't simply the first ones.
  EXPECT_FALSE(IsLocked(1) || IsLocked(3) || IsShown("bg_InputLimit"));
  EXPECT_TRUE(IsLocked(2));
}

TEST_F(DungeonList, NothingIsNewToAHeroWhoHasJustSignedIn) {
  for (const int level : {1, 10}) { // two heroes of the same name and class, in two worlds
    ThisHero().Forget();
    // The level 1 of the first hero must not serve as the earlier level of the second, or the rows
    // up to level 10 would be presented as new.
    UI_SingleDungeon::instance->SetShowUnlockAnimation(level);
  }
  UserInfo::instance().SetLevel(10);
  Open();
  EXPECT_FALSE(IsLocked(1) || IsShown("bg_InputLimit"));
}

TEST_F(DungeonList, ClosingItLeadsToTheHudWhileAQuestWaitsForTheServer) {
  Open();
  // Set while the list is still open, so that closing it already meets the waiting quest.
  QuestGuideManager::instance->SetWaitResponseServer(true);
  Close();
  EXPECT_TRUE(IsShown("UI/Common") && IsShown("UI/Lobby"));
  EXPECT_FALSE(IsShown("UI/Panel_Dungeon"));
}

TEST_F(DungeonList, WhatALevelGainedInSinglePlayOpensIsShownInTheTown) {
  EnterContent(SingleDungeonType::STORY);
  ASSERT_TRUE(InTime([] { return ActiveScene() == "StageSelectTemp4"; }));
  // Raises the experience in the client's player instead of setting the level in UserInfo, so the
  // town has to notice the gain on return.
  Client("Newbie").player->Leader().totalExp = practice::ExpOfLevel(10);
  TapWhenShown("BackGroup/Btn_Back");
  ASSERT_NO_FATAL_FAILURE(AwaitTown());
  ASSERT_TRUE(InTime([] { return Hero() != nullptr; }));
  Open();
  // A lock together with blocked input means that the unlocking has begun but isn't over.
  EXPECT_TRUE(IsLocked(1) && IsShown("bg_InputLimit"));
  Back();
  EXPECT_TRUE(InTime([] { return !IsShown("UI/Panel_Dungeon"); })) << "the back key closes it meanwhile";
}

} // namespace
