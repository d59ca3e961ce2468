/*
 * Works the mission window by taps and checks the lists, the dots for waiting rewards and the
 * announcement of achievements. Debug commands complete missions on the practice server, and the
 * tests then compare the client's MissionProgress with what the window shows. Claims are answered
 * later, so tests wait for the progress to change and then leave the reward display with EndReward
 * before they go on.
 */
#include "core/settings/game_option.h"
#include "features/missions/ui_quest_list_all.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/tutorial/tutorial_manager.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/mission_progress.h"
#include "practice/world/debug_commands.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/ui_main_category.h"

using enum WorldMap_SM_Protocol;

namespace {

// 14001 and 14002 are steps of one chain: the second is listed only after the first is claimed.
constexpr std::int32_t hunt = 13001, dayGroup = 13008, slimes = 14001, moreSlimes = 14002;

// The window of missions against the practice server, which counts actions and sends rewards by mail.
class Missions : public TownGame {
 public:
  static void Open(QUEST_TAB tab) {
    UI_MainCategory::instance->OnAchievement(tab, true);
    Frame(3);
  }
  // The command changes the server's world; the frames give the client time to hear of it.
  void RunCommand(std::string_view command) {
    practice::RunDebugCommand(server.world, command);
    Frame(3);
  }
  static void EndReward() {
    Wait(0.5);
    GoBack();
    Frame(3);
  }
  static const MissionProgress& Progress() { return MissionProgress::instance(); }
};

} // namespace

TEST_F(Missions, OneIsClaimedThenAllWithTheDaysReward) {
  Open(QUEST_TAB::NONE);
  ExpectGoodLooks("UI/Missions");
  EXPECT_EQ(TextAt("Missions/Shortcuts/Label"), Text("IDS_Quest_Category_Progress"));
  EXPECT_FALSE(Progress().HasReward(QUEST_TAB::DAILY));

  RunCommand("missions-done");
  EXPECT_TRUE(Progress().HasReward());
  EXPECT_TRUE(IsShown("Tabs/Day/New"));
  EXPECT_TRUE(UI_Shortcut_MMO::instance->Object().Find("Frame/btn_Achievements/spt_dirty")->Active());
  // The button in a row claims that mission alone, while the one outside the list, tapped below,
  // claims the rest together with the day's reward.
  Tap("Missions/ScrollView/0/Shortcuts");
  EXPECT_TRUE(InTime([] { return Progress().IsReward(hunt); }));
  EndReward();

  Tap("Missions/Shortcuts");
  EXPECT_TRUE(InTime([] { return Progress().IsReward(dayGroup); }));
  EndReward();
  EXPECT_FALSE(Progress().HasReward(QUEST_TAB::DAILY));
  // Claiming all is limited to the open tab, so the weekly reward must still wait.
  EXPECT_TRUE(Progress().HasReward(QUEST_TAB::WEEKLY));

  server.world.daysAhead += std::chrono::days(1);
  Frame(3);
  EXPECT_FALSE(Progress().IsReward(hunt)); // at midnight, all progress is reset
  EXPECT_TRUE(Progress().HasReward(QUEST_TAB::MONTHLY));
}

TEST_F(Missions, TheTrophyOpensTheTabOfTheRewardThatItsDotMeans) {
  RunCommand("missions-done");
  Open(QUEST_TAB::ACHIEVEMENTS);
  // The summary is absent among the achievements, so it serves below as the sign that a daily tab
  // was opened.
  EXPECT_FALSE(IsShown("Missions/Summary"));
  Tap("Missions/Shortcuts");
  ASSERT_TRUE(InTime([] { return !Progress().HasReward(QUEST_TAB::ACHIEVEMENTS); }));
  EndReward();
  GoBack();
  Frame(3);
  // With no achievement left to claim, the trophy must not return to the tab that was open last.
  UI_Shortcut_MMO::instance->OnClicked_Achivements();
  Frame(3);
  EXPECT_TRUE(IsShown("Missions/Summary")) << "the rewards that are left are daily ones";
}

TEST_F(Missions, ARefusedClaimLeavesTheNextOneFree) {
  RunCommand("missions-done");
  Open(QUEST_TAB::DAILY);
  // The refusal is used up by the first tap, so the second one on the same row gets through.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_DAILY_QUEST_REWARD"});
  Tap("Missions/ScrollView/0/Shortcuts");
  Frame(3);
  EXPECT_FALSE(Progress().IsReward(hunt));
  Tap("Missions/ScrollView/0/Shortcuts");
  EXPECT_TRUE(InTime([] { return Progress().IsReward(hunt); }));
}

TEST_F(Missions, AnAchievementIsAnnouncedAndTheNextOfItsChainTakesItsPlace) {
  // The announcement waits until the window is closed, and then for the end of a lesson.
  BackEntry window;
  // An open window holds the announcement back. It is removed only after the lesson has begun, so
  // the two reasons to wait overlap and the second is tested alone.
  window.Open(UI_STATE::VEHICLE, {});
  RunCommand("slimes-hunted");
  TutorialManager::instance->IsTutorialState = true;
  window.Remove();
  // Long enough for an announcement to appear if the lesson didn't hold it back.
  Wait(3);
  EXPECT_FALSE(IsShown("UI_PanelAchivement/SpriteFrame"));
  TutorialManager::instance->IsTutorialState = false;
  EXPECT_TRUE(InTime([] { return IsShown("UI_PanelAchivement/SpriteFrame"); }));
  ExpectGoodLooks("UI_PanelAchivement");
  EXPECT_EQ(TextAt("UI_PanelAchivement/SpriteFrame/LabelAchievement"),
            Text("IDS_Achievement_Complete", CommonMethod::GetQuestLocalText("IDS_Quest_14001_Title")));
  // The announcement's button must open the list at the achievements, with the finished one in the
  // first row, because the next tap claims row 0.
  Tap("ImmediatelyGoButton");
  Frame(3);
  ASSERT_TRUE(UI_QuestListAll::instance->IsAchievement);
  EXPECT_EQ(Progress().Achievements().front().QuestID, slimes);
  Tap("Missions/ScrollView/0/Shortcuts");
  EXPECT_TRUE(InTime([] { return Progress().IsReward(slimes); }));
  EndReward();
  const auto steps = Progress().Achievements();
  // Exactly one, so the next step has neither been left out nor been added twice.
  EXPECT_EQ(std::ranges::count(steps, moreSlimes, &QuestInfo::QuestID), 1);
  EXPECT_EQ(std::ranges::count(steps, slimes, &QuestInfo::QuestID), 0);
}

TEST_F(Missions, AnOpenListFollowsAHunt) {
  Open(QUEST_TAB::ACHIEVEMENTS);
  // The list stays open during the hunt, so a changed text shows that the row was refreshed in
  // place.
  const std::string before = TextAt("Missions/ScrollView/0/lbl_count");
  RunCommand("slimes-hunted");
  EXPECT_NE(TextAt("Missions/ScrollView/0/lbl_count"), before);
}
