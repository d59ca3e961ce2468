// The buttons around a stage that lead somewhere, against the practice server.
#include "features/dungeons/stage_menus.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/errors.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/single_game.h"
#include "kit/window_game.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/results/ui_result.h"
#include "stage/run/in_game_manager.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/local_text.h"

namespace {

constexpr std::int32_t storyTicket = 56001001;

// Creates a window that no scene contains.
template <class Window>
Window& MakeWindow() {
  // One name serves as class, prefab and scene object, so a window made here needs a prefab of its
  // own name in StageWindows.
  const std::string name = KindOf<Window>().name;
  const Ref<SceneObject> root = HeadlessGame::Interface(fmt::format(
      R"(<include template="Prefabs/OutGame/StageWindows/{0}" at="{0}"/> <panel at="{0}" depth="400"/>)",
      name));
  HeadlessGame::Frame();
  return *root->GetBelow<Window>(true);
}

class StageButtons : public SingleGame {
 public:
  static int Tickets() { return UserInfo::instance().gameItem->GetItemAmount_UniqueID(storyTicket); }

  // Removes the free plays and all tickets except that many, and notifies the client.
  void LeaveOnlyTickets(int tickets) {
    Entries().freePlays = 0;
    // Adds the difference, which is negative if the bag holds too many: with 120 tickets and 1
    // wanted, it is -119.
    Leader().bag.AddToStack(storyTicket, tickets - Leader().bag.Count(storyTicket));
    SendRequest(Request_Basic_Info_Grow(WorldMap_CM_Protocol::CM_BASIC_INFO_GROW));
    // SendRequest doesn't wait for the answer, so the new counts need this time to arrive before
    // the bar is redrawn from them.
    Wait(0.8);
    UI_TopMenu::instance->InitTopInfo();
  }
  static void Prepare(std::int32_t stage) {
    Single().subCharacter_idx = static_cast<std::int32_t>(E_CHARACTER::BOW);
    FindInScene<scStageUIMgr>()->SelectStage(stage, 0);
    Frame();
  }
  static void Win(std::string_view scene) {
    ASSERT_TRUE(Reaches(scene));
    Wait(3);
    InGameManager::instance->GameFinish(StageResult::Success);
    ASSERT_TRUE(InTime([] { return IsShown("UI_InGamePlayCount"); }));
  }
  static bool TapBeginsAnew(std::string_view button) {
    // The reference becomes null when the old run is destroyed. Looking only at the instance would
    // succeed at once, because the old run is still there right after the tap.
    const Ref<InGameManager> run = InGameManager::instance;
    TapWhenShown(button);
    return InTime([run] { return !run && InGameManager::instance; });
  }
};

TEST_F(StageButtons, ATicketPaysForAStageAndARechargeAtItsResultForTheNext) {
  LeaveOnlyTickets(1);
  Prepare(101);
  EXPECT_EQ(TextAt("StartButton/LabelTicketCount"), "1");
  ExpectGoodLooks("UI_StageReady");
  Tap("StartButton");
  ASSERT_NO_FATAL_FAILURE(Win("Stage_101"));
  EXPECT_EQ(Tickets(), 0);
  EXPECT_EQ(TextAt("FreeInfo/lb_ticket_value"), "0/5");

  // With no plays left, this button offers a recharge. Once that is paid, the same button starts
  // the next run, which takes one of the five plays and leaves 4.
  Tap("btn_03");
  TapWhenShown("Frame/ConfirmButton");
  ASSERT_TRUE(InTime([] { return TextAt("FreeInfo/lb_ticket_value") == "5/5"; }));
  EXPECT_TRUE(TapBeginsAnew("btn_03"));
  EXPECT_EQ(Entries().freePlays, 4);
}

TEST_F(StageButtons, ARechargeWhoseAnswerIsLostIsPaidOnce) {
  LeaveOnlyTickets(1);
  Prepare(101);
  Tap("StartButton");
  ASSERT_NO_FATAL_FAILURE(Win("Stage_101"));
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_GAME_FREEUSE_INIT"});
  Tap("btn_03");
  TapWhenShown("Frame/ConfirmButton");
  // Lets the client stop waiting for the lost answer before the button is tapped again.
  Wait(31);
  EXPECT_TRUE(TapBeginsAnew("btn_03"));
  // The server did carry out the recharge. The second tap must find its five plays and use one,
  // rather than buy another five.
  EXPECT_EQ(Entries().recharges, 1);
  EXPECT_EQ(Entries().freePlays, 4);
}

TEST_F(StageButtons, AResultCountsOnFromWhatTheHeroHadAtTheStart) {
  Leader().totalExp += 300'000; // gives a level that the map doesn't know yet, as after a replay
  Prepare(101);
  Tap("StartButton");
  ASSERT_TRUE(Reaches("Stage_101"));
  Wait(3);
  // The added experience was known only to the server when the stage was chosen, so the bar is
  // right only if the start has brought the hero's current value.
  InGameManager::instance->GameFinish(StageResult::Success);
  ASSERT_TRUE(InTime([] { return IsShown("Bar/Exp"); }));
  EXPECT_EQ(TextAt("Bar/Exp"), "50,000/260,100");
}

TEST_F(StageButtons, ARechargeOnlyRedrawsTheStartButton) {
  LeaveOnlyTickets(0);
  Prepare(101);
  EXPECT_EQ(TextAt("StartButton/LabelTicket"), Text("IDS_Dungeon_Btn_Text_Reset"));
  // Without plays or tickets this tap opens the offer and starts nothing. The window stays open,
  // so the same button can start the stage afterwards.
  Tap("StartButton");
  TapWhenShown("Frame/ConfirmButton");
  ASSERT_TRUE(InTime([] { return TextAt("StartButton/Label").ends_with("(5/5)"); }));
  EXPECT_EQ(TextAt("Group_Count/Count/LabelValue"), "5");
  TapWhenShown("StartButton");
  EXPECT_TRUE(Reaches("Stage_101"));
}

TEST_F(StageButtons, TheLastStarOfAThemeBringsItsReward) {
  Prepare(103);
  Tap("StartButton");
  ASSERT_NO_FATAL_FAILURE(Win("Stage_103"));
  Tap("btn_01");
  ASSERT_TRUE(Reaches("StageSelectTemp4"));
  // The map clears this once it has dealt with the stage just won, and only then is the state of
  // the reward box worth checking.
  ASSERT_TRUE(InTime([] { return !Single().clearStageInfo; }));
  EXPECT_TRUE(IsShown("btn_EpisodeClearRewardBox/Due"));

  // Counted after the stage and before the tap, so the difference of 3 comes from the box alone.
  const int tickets = Entries().tickets;
  Tap("btn_EpisodeClearRewardBox");
  ASSERT_TRUE(InTime([] { return IsShown("btn_EpisodeClearRewardBox/Claimed"); }));
  EXPECT_EQ(Entries().tickets, tickets + 3);
  EXPECT_TRUE(InTime([] { return FindInScene<UI_ItemObjectSlot>() != nullptr; }));
}

TEST_F(StageButtons, TheMapsMenuChangesToOneOtherContent) {
  Tap("Btn_Menu");
  Wait(0.2);
  EXPECT_EQ(TextAt("Btn_Stage_4"), Text("IDS_Dungeon_Selet05"));
  Tap("Btn_Stage_2");
  // Follows without any time in between, so a change is already under way. Only one of the two
  // taps may decide the content.
  Tap("Btn_Stage_4");
  Wait(1);
  EXPECT_EQ(Single().contentType, SingleDungeonType::TRIALTOWER);
}

TEST_F(StageButtons, ThePlainResultRevivesReplaysAndLeaves) {
  using enum E_UIResultMessage;
  // Makes a new window for each message, since the answer to the one before closes it or changes
  // the scene.
  const auto open = [](E_UIResultMessage message) {
    MakeWindow<UI_Result>().Activate(message);
    Wait(0.3);
  };
  AskForStage(101);
  ASSERT_TRUE(Reaches("Stage_101"));
  Wait(3);
  open(DEFEATED);
  Tap("UI_Result/Frame/Again");
  Wait(0.3);
  // After a defeat the button only closes the window and the run goes on. After a cleared stage it
  // begins a new run.
  EXPECT_FALSE(IsShown("UI_Result"));
  open(STAGE_CLEAR);
  ASSERT_TRUE(TapBeginsAnew("UI_Result/Frame/Again"));
  open(STAGE_CLEAR);
  TapWhenShown("UI_Result/Frame/Exit");
  ASSERT_TRUE(Reaches("StageSelectTemp4"));

  // In raid mode the same button leads to the lobby instead of a new run, and the mode has to be
  // switched off on the way.
  NetworkManager::instance().isRaidMode = true;
  open(STAGE_CLEAR);
  TapWhenShown("UI_Result/Frame/Again");
  EXPECT_FALSE(NetworkManager::instance().isRaidMode);
  EXPECT_TRUE(Reaches("Lobby"));
}

using SceneExit = FieldGame;

TEST_F(SceneExit, OnlyTheWayFromTheFieldToTheTownIsOpen) {
  MakeWindow<UI_SceneExit>().OnClickedExit();
  Wait(0.3);
  // This exit only reports an error and leaves the scene as it is, so the window can still be used
  // for the taps below.
  ExpectError("Not Use Web ============= OnClickGoToLobby");
  Tap("UI_SceneExit/Bottom");
  Tap("UI_SceneExit/Top");
  AwaitTown();
}

} // namespace
