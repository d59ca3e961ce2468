/*
 * Takes the three trials, which are the tower, the weekly stages and the memories, from their
 * lobbies through a run and back. A Trial value names the lobby, the start request, the result
 * window and the taps that lead to a stage, so one fixture can serve them all, and the suite names
 * are its aliases. Tests usually set the player's progress first, then enter the lobby, begin a
 * run, and win or lose it. The chosen floor, stage or theme lives in static data of the client.
 * Many checks therefore make sure that late answers, a new day or a recharge do not change that
 * choice.
 */
#include <set>

#include "core/helpers/ui_server_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/tap_target.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/look.h"
#include "kit/trial_game.h"
#include "net/ask_once.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "player/records_of.h"
#include "stage/map/difficulty.h"
#include "stage/run/web_stage_results.h"
#include "stage/trials/memory_lobby.h"
#include "stage/trials/seal_stone.h"
#include "stage/trials/tower_lobby.h"
#include "stage/trials/weekly_lobby.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"

namespace {

using Tower = UI_TowerOfOrdealData;
using Weekly = WayOfAsceticismData;
using Memories = SealedMemoryData;
using enum E_WayOfAsceticismType;

constexpr std::int32_t ground = 30000000; // a floor's id is its number plus this

class Trials : public TrialGame {
 protected:
  // Goes through the lobby and into a running stage. Callers wrap it in ASSERT_NO_FATAL_FAILURE as
  // well, because a fatal failure here would not stop the test itself.
  void Play(const Trial& trial) {
    ASSERT_NO_FATAL_FAILURE(Enter(trial));
    ASSERT_NO_FATAL_FAILURE(Begin(trial));
    CharacterManager::instance->SetMainCharacterControll(false);
  }
  // Leaves the lost run by its banner and ends in the trial's lobby, from where another run can
  // begin. The half second lets the lobby settle before further taps.
  static void ExpectLost(const Trial& trial, StageResult result) {
    ASSERT_TRUE(Shows("UI_InGamelStageFail/Frame/ExitButton"));
    EXPECT_EQ(Run().GetStageResult(), result);
    Choose("UI_InGamelStageFail/Frame/ExitButton");
    ASSERT_TRUE(Reaches(trial.lobby));
    Pass(0.5);
  }
  // Begins from the lobby, so the trial must have been entered before. The frames between the two
  // events let the pause open before it is asked to give up.
  static void GiveUp(const Trial& trial) {
    ASSERT_NO_FATAL_FAILURE(Begin(trial));
    PostInGameEvent(InGameEvent::ClickedButtonPause);
    Frame(3);
    PostInGameEvent(InGameEvent::ClickedButtonGiveUp);
    ExpectLost(trial, StageResult::Draw);
  }
  // Returns right after the taps. The caller has to wait for what the button leads to, by AwaitRun
  // or Reaches.
  static void WinAnd(const Trial& trial, InGameEvent button) {
    Win();
    ASSERT_TRUE(Shows(trial.result));
    PostInGameEvent(button);
    PostInGameEvent(button); // a second tap sends no request
  }
  // Waits up to a second, since a message need not be on screen in the frame of the tap that
  // caused it.
  static bool Says(std::string_view key) {
    const std::string text = Text(key);
    return PlayUntil([&] { return ShowsText(text); }, 1);
  }
  // Looks through the labels under the topmost panels and accepts a part of a label's text, so a
  // short text is also found inside a longer one.
  static bool ShowsText(const std::string& text) {
    return std::ranges::any_of(Panel::TopOnes(), [&](const auto& top) {
      // The type of top depends on the generic lambda, so the keyword template is needed for the
      // call to parse.
      return std::ranges::any_of(top->Object().template GetAllBelow<Label>(), [&](const auto& label) {
        return label->Text().find(text) != std::string::npos;
      });
    });
  }
  static bool IsTouchable(std::string_view path) { return FindShown(path)->Get<Button>()->Touchable(); }
};

using TowerLobby = Trials;
using LowTower = Trials;
using TowerRuns = Trials;
using TowerTop = Trials;
using WeeklyLobby = Trials;
using WeeklyRuns = Trials;
using WeeklyLosses = Trials;
using MemoryLobby = Trials;
using MemoryRuns = Trials;
using MemoryRecords = Trials;

TEST(LevelGrades, AFifthToEitherSideIsNormalButForTheLowerEndInTrials) {
  // Each row holds the level, the advised level, the grade in a stage and the grade in a trial.
  // For an advised 100, levels 81 to 120 are grade 1 in both. Exactly 80 is still 1 in a stage but
  // already 2 in a trial. For an advised 4 a fifth is less than one level, so 5 and 3 both fall
  // outside.
  for (const auto& [level, advised, stage, trial] : {std::tuple{121, 100, 0, 0},
                                                     {120, 100, 1, 1},
                                                     {81, 100, 1, 1},
                                                     {80, 100, 1, 2},
                                                     {79, 100, 2, 2},
                                                     {5, 4, 0, 0},
                                                     {3, 4, 2, 2}}) {
    EXPECT_EQ(HardnessFor(level, advised), stage) << level;
    EXPECT_EQ(HardnessOfTrial(level, advised), trial) << level;
  }
}

TEST_F(TowerLobby, IsExplainedAtTheFirstVisit) {
  server.world.greetsNewcomers = true;
  Client().player->Leader().totalExp = practice::ExpOfLevel(30);
  ASSERT_NO_FATAL_FAILURE(Enter(tower));
  EXPECT_TRUE(Shows("UI_Tutorial"));
}

TEST_F(TowerLobby, OnlyTheNextFloorIsOpenAndOnlyWithItsLevel) {
  // With floor 24 cleared, 25 is the one to play: it is selected on entering, and 26 is refused
  // with a message about the order of floors.
  Progress().floor = ground + 24;
  ASSERT_NO_FATAL_FAILURE(Enter(tower));
  ExpectGoodLooks("Tower/Floor");
  EXPECT_EQ(TextAt("LabelFloorTitle"), Text("IDS_Tower") + FloorName(*Tower::GetFloorInfo(ground + 25)));
  EXPECT_FALSE(UI_TowerOfOrdealManager::OrdealStart(Tower::GetFloorInfo(ground + 26)));
  EXPECT_TRUE(Says("IDS_Dungeon_FloorClearFail"));

  // Every tenth floor gives a reward once, whichever floor is selected.
  EXPECT_FALSE(UI_TowerOfOrdealManager::OrdealStart(Tower::GetFloorInfo(ground + 20)));
  UI_TowerOfOrdealManager::instance->SelectFloor(*Tower::GetFloorInfo(ground + 20));
  Frame(3);
  EXPECT_FALSE(IsTouchable("ButtonOrdealStart"));
  // The refusals are made by the client, so no start request has reached the server.
  EXPECT_EQ(TimesReceived(tower.start), 0);

  UserInfo::instance().GetCurrentCharacterStatus().Level = 10;
  // Builds the floor records again for the same progress but with the lowered level, which turns
  // floor 25 from open to locked.
  Tower::SetData(ground + 24);
  EXPECT_EQ(Tower::GetFloorInfo(ground + 25)->IsEnable(), FloorInfo::Locked);
  EXPECT_TRUE(Tower::GetCurrentFloorInfo()->CheckLevel());
  EXPECT_FALSE(Tower::GetFloorInfo(Tower::GetCurrentFloorInfo()->table_data->NextStage)->CheckLevel());
  EXPECT_FALSE(UI_TowerOfOrdealManager::OrdealStart(Tower::GetFloorInfo(ground + 25)));
  // A floor that is barred by level gives another message than one that is barred by order.
  EXPECT_TRUE(Says("IDS_Ordeal_Btn_PlayUnavailable"));
}

TEST_F(TowerLobby, TheListFollowsItsViewAndARechargeRedrawsTheButton) {
  SpendEntries(tower.content);
  ASSERT_NO_FATAL_FAILURE(Enter(tower));
  const auto lists = [](int floor) { return ShowsText(FloorName(*Tower::GetFloorInfo(ground + floor))); };
  // Only the rows in view carry text: floors 1 to 8 at first, while 9 is not listed. Floor 30 is
  // on show as well.
  EXPECT_TRUE(lists(1) && lists(8) && lists(30) && !lists(9));
  // Gives the row a name of its own, so that it can be pressed by path among rows that look alike.
  FindShown("SpriteCurrent")->Parent()->name = "Third";
  Press("Third");
  for (int move = 0; move < 25; ++move) Move({0, 185});
  Release();
  Pass(2);
  // After the drag the view again holds eight rows, now 22 to 29, so the rows have been filled
  // anew.
  EXPECT_TRUE(lists(22) && lists(29) && !lists(21));
  FindShown("Tower/Floors")->Get<SnapToCenter>()->Centered()->name = "Centered";
  Choose("Centered");
  EXPECT_EQ(Tower::GetCurrentFloorInfo()->table_data->Floor, 29);
  // Floor 29 was chosen just to test the list. Floor 3 is the one that can be played with the
  // default progress.
  Tower::SetCurrentFloorID(ground + 3);

  Choose("ButtonOrdealStart");
  Choose("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  ASSERT_TRUE(Shows("ButtonOrdealStart/Label"));
  // Paying for entries refills the button's count but does not start a run, as the request count
  // below confirms.
  EXPECT_TRUE(TextAt("ButtonOrdealStart/Label").ends_with("(5/5)"));
  EXPECT_EQ(TimesReceived(tower.start), 0);
}

TEST_F(TowerLobby, ANewDaysFreePlaysLeaveTheChosenFloor) {
  Progress().floor = ground + 5;
  SpendEntries(tower.content);
  ASSERT_NO_FATAL_FAILURE(Enter(tower));
  // Floor 6 would be the next to play, so a refresh that fell back to the default choice would not
  // end on floor 2.
  UI_TowerOfOrdealManager::instance->SelectFloor(*Tower::GetFloorInfo(ground + 2));
  PassMidnight();
  ASSERT_TRUE(Shows("ButtonOrdealStart/Label"));
  EXPECT_TRUE(TextAt("ButtonOrdealStart/Label").ends_with("(5/5)"));
  EXPECT_EQ(TextAt("Group_Count/Count/LabelValue"), "5");
  EXPECT_EQ(Tower::GetCurrentFloorInfo()->table_data->Floor, 2);
}

TEST_F(TowerLobby, ATicketThatTheTablesLackBarsTheStart) {
  practice::Entries& entries = practice::EntriesOf(*Client().player, tower.content);
  // Without free plays the single ticket is what keeps the button open, and the ticket's own label
  // is shown.
  entries.freePlays = 0;
  Leader().bag.AddToStack(entries.ticket, 1);
  ASSERT_NO_FATAL_FAILURE(Enter(tower));
  EXPECT_TRUE(IsShown("ButtonOrdealStart/LabelTicket") && IsTouchable("ButtonOrdealStart"));

  // A copy, so that the wrong ticket id does not get into the shared table.
  TableDataSingleDungeon rules = *EntryPayment::RulesOf(tower.content);
  rules.ticket_id = 7;
  EXPECT_FALSE(ShowEntry(*FindShown("ButtonOrdealStart")->Get<EntryButton>(), EntryPayment(rules)));
  EXPECT_TRUE(TextAt("ButtonOrdealStart/Label").ends_with("is wrong, id is 7"));
  EXPECT_FALSE(IsShown("ButtonOrdealStart/LabelTicket"));
}

TEST_F(LowTower, ListsEachFloorOnce) {
  auto& floors = TableManager::instance->tableDataStageResultTrial;
  // Empties the table and keeps its rows aside. Four floors are fewer than the eight rows that fit
  // the view, so a list that filled every row would repeat some.
  const auto all = std::exchange(floors, {});
  for (int floor = 1; floor <= 4; ++floor) floors.AddData(*all.GetData(ground + floor));
  ASSERT_NO_FATAL_FAILURE(Enter(tower));
  // A set would swallow repeated names, a multiset keeps them for the count.
  std::multiset<std::string> listed;
  for (const auto& row : FindShown("Tower/Floors")->Children()) {
    if (const auto name = row->Find("LabelFloor")) listed.insert(name->Get<Label>()->Text());
  }
  EXPECT_EQ(listed.size(), 4u);
  for (const auto& [id, floor] : Tower::GetFloorInfo()) EXPECT_EQ(listed.count(FloorName(*floor)), 1u) << id;
}

TEST_F(TowerRuns, NextLeadsUpwardsAndADeathEndsTheFloorButTheClockDoesNot) {
  ASSERT_NO_FATAL_FAILURE(Play(tower));
  // The server denies the first request for the next floor. The result window must stay usable, so
  // that a later tap can ask again.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_GAME_START_ENDLESS"});
  WinAnd(tower, InGameEvent::ClickedButtonNext);
  Pass(1);
  PostInGameEvent(InGameEvent::ClickedButtonNext);
  ASSERT_NO_FATAL_FAILURE(AwaitRun());
  EXPECT_EQ(Main::stageId, ground + 4);
  // The three requests are the first run, the denied one and the repeated one. The double tap in
  // WinAnd adds none.
  EXPECT_EQ(TimesReceived(tower.start), 3);

  // Unlike in an annihilation, exceeding the limit does not finish a floor.
  Run().SetPlayTime(Run().GetLimitTime() + 5);
  Frame(3);
  EXPECT_FALSE(Is(InGameManager::InGameStatus::Finish));
  Die();
  ExpectLost(tower, StageResult::Fail);
  GiveUp(tower);
  // Neither the death on floor 4 nor giving it up changes the progress, which stays at the floor
  // that was won.
  EXPECT_EQ(Progress().floor, ground + 3);
}

TEST_F(TowerRuns, WhoIsCutOffAfterAWinStillReadsItsResult) {
  server.world.Misbehave({practice::Fault::Kind::silent, "SM_GAME_FINISH_ENDLESS"});
  ASSERT_NO_FATAL_FAILURE(Play(tower));
  Win();
  // The connection is given up some time after the win, so the result has to outlast the notice
  // and the reconnect.
  ASSERT_TRUE(Shows("UI_PopupExit/Frame/Left", 60));
  Choose("UI_PopupExit/Frame/Left");
  EXPECT_TRUE(Shows(tower.result));
}

TEST_F(TowerTop, TheLastFloorPaysAPieceOnceAndLeadsNowhere) {
  constexpr std::string_view repeat = "btn_03", next = "btn_04";
  const auto caption = [](std::string_view key, int floor) { return Text(key, std::to_string(floor)); };
  Progress().floor = ground + 28;
  // The level is raised on both sides, in the server's experience here and in the client's status
  // below, since the client checks a floor's level itself.
  Leader().totalExp = practice::ExpOfLevel(60);
  UserInfo::instance().GetCurrentCharacterStatus().Level = 60;
  ASSERT_NO_FATAL_FAILURE(Play(tower));
  Win();
  ASSERT_TRUE(Shows(next));
  EXPECT_EQ(TextAt(repeat), caption("IDS_Result_Ordeal_Retry", 29));
  EXPECT_EQ(TextAt(next), caption("IDS_Result_Ordeal_NextStage", 30));
  Pass(4);
  Choose(next);
  ASSERT_NO_FATAL_FAILURE(AwaitRun());

  // Counted between the two wins, so that the extra piece can only come from floor 30.
  const std::size_t pieces = Leader().bag.pieces.size();
  Win();
  ASSERT_TRUE(Shows("btn_01"));
  EXPECT_TRUE(ShowsText(caption("IDS_Result_Ordeal_Clear", 30)));
  // No floor follows the last one and a cleared floor is not played again, so just the way out is
  // offered.
  EXPECT_FALSE(IsShown(repeat) || IsShown(next));
  EXPECT_EQ(Leader().bag.pieces.size(), pieces + 1);
  PostInGameEvent(InGameEvent::ClickedButtonExit);
  ASSERT_TRUE(Reaches(tower.lobby));
  Pass(0.5);
  EXPECT_TRUE(IsShown("Floor/Frame/SpriteRewardItem/GradeDeco_Big"));
  EXPECT_TRUE(IsShown("Floor/Frame/SpriteRewardItem/Grade"));
  // With the whole tower cleared the lobby has nothing left to start, though it still shows the
  // last reward.
  EXPECT_FALSE(IsTouchable("ButtonOrdealStart"));
}

TEST_F(WeeklyLobby, TheDayChoosesTheKind) {
  // Day 0 is a Sunday, when both kinds are open. Of the other days listed, 1 opens the defence,
  // while 2 and 6 open the annihilation.
  for (const auto& [day, defends, clears] :
       {std::tuple{0, true, true}, {1, true, false}, {2, false, true}, {6, false, true}}) {
    EXPECT_EQ(IsOpenOn(Defence, day), defends) << day;
    EXPECT_EQ(IsOpenOn(Annihilation, day), clears) << day;
  }
  // The time is counted in seconds from 1 January 1970, a Thursday, so four days later is a
  // Monday.
  UI_ServerTime::SetServerTime(0, 4 * 24 * 3600); // the first Monday of 1970
  server.world.daysAhead = std::chrono::days(5);
  ASSERT_NO_FATAL_FAILURE(Enter(defence));
  EXPECT_EQ(Weekly::GetSelectedStageReferenceId(), 1000103);
  EXPECT_TRUE(IsShown("Annihilation/SpriteDisable"));
  Choose("Weekly/Annihilation");
  EXPECT_TRUE(Says("IDS_Dungeon_DayAttack"));
  // Tapping the closed kind explains itself but leaves the selection where it was.
  EXPECT_EQ(Weekly::GetSelectedType(), Defence);
}

TEST_F(WeeklyLobby, ANewDaysEntriesLeaveTheChosenStage) {
  SpendEntries(defence.content);
  ASSERT_NO_FATAL_FAILURE(Enter(defence));
  Choose("Weekly/Defence");
  // A different stage from the one selected on entering, so that a reset at midnight would be
  // noticed.
  Choose("Stages/Stage1");
  PassMidnight();
  EXPECT_TRUE(PlayUntil([] { return TextAt("Stage/StartButton/Label").ends_with("(3/3)"); }));
  EXPECT_EQ(Weekly::GetSelectedStageReferenceId(), 1000101);
}

TEST_F(WeeklyLobby, ASeventhStageOpensTheNextDifficulty) {
  // The id ends in two digits for the difficulty and two for the stage: after 2000107, the seventh
  // stage of difficulty 01, comes 2000201.
  Progress().weekly[Annihilation] = 2000107;
  ASSERT_NO_FATAL_FAILURE(Enter(annihilation));
  ExpectGoodLooks("Weekly");
  EXPECT_EQ(Weekly::GetSelectedStageReferenceId(), 2000201);
  EXPECT_TRUE(IsShown("Stage1/Next"));
  // Just the first stage of the new difficulty is open. The second stage and the difficulty above
  // it stay closed.
  EXPECT_FALSE(IsTouchable("Stages/Stage2"));
  EXPECT_FALSE(IsTouchable("Weekly/Next"));

  Choose("Weekly/Prev");
  // Going back a difficulty selects its first stage. It is the lowest one, so there is no way
  // further back.
  EXPECT_EQ(Weekly::GetSelectedStageReferenceId(), 2000101);
  EXPECT_FALSE(IsTouchable("Weekly/Prev"));
  Choose("Stages/Stage7");
  Pass(0.5);
  EXPECT_TRUE(IsShown("Stage7/Cleared") && IsShown("Stage7/Selected"));
  EXPECT_TRUE(TextAt("Stage/LabelTitle").ends_with("7"));
}

TEST_F(WeeklyRuns, NextKeepsTheKindAndTakesTheFollowingStage) {
  // The progress would suggest 1000203, but the player goes back to 1000103. Next must follow the
  // stage that was played, to 1000104, and not the progress.
  Progress().weekly[Defence] = 1000202;
  ASSERT_NO_FATAL_FAILURE(Enter(defence));
  for (const auto* button : {"Weekly/Defence", "Weekly/Prev", "Stages/Stage3"}) Choose(button);
  ASSERT_NO_FATAL_FAILURE(Begin(defence));
  for (const auto& [button, stage, limit] : {std::tuple{InGameEvent::ClickedButtonRepeat, 1000103, 70},
                                             {InGameEvent::ClickedButtonNext, 1000104, 75}}) {
    WinAnd(defence, button);
    ASSERT_NO_FATAL_FAILURE(AwaitRun());
    EXPECT_EQ(Main::stageId, stage);
    // The limit differs between the two stages, so a run that kept the previous stage's rules
    // would fail here.
    EXPECT_EQ(Run().GetLimitTime(), limit);
  }
  UI_ServerTime::SetServerTime(0, 5 * 24 * 3600); // a Tuesday
  WinAnd(defence, InGameEvent::ClickedButtonNext);
  EXPECT_TRUE(Says("IDS_Dungeon_DayDefence"));
  // The first run, the repeat and the next stage make three. On a Tuesday the defence is closed,
  // and the client declines without a fourth request.
  EXPECT_EQ(TimesReceived(defence.start), 3);
}

TEST_F(WeeklyRuns, AHeroWhoCameFromAFieldGoesBackThereFromTheLobby) {
  constexpr std::int32_t meadow = 2001;
  ASSERT_NO_FATAL_FAILURE(Enter(annihilation));
  // The run and the return to the lobby must preserve this region, because the lobby's back button
  // leads to its level.
  Client().player->whereabouts->region = meadow;
  ASSERT_NO_FATAL_FAILURE(Begin(annihilation));
  WinAnd(annihilation, InGameEvent::ClickedButtonExit);
  ASSERT_TRUE(Reaches(annihilation.lobby));
  Pass(1);
  Choose("BackGroup/Btn_Back");
  EXPECT_TRUE(Reaches("Level_Mmo01_A"));
}

TEST_F(WeeklyLosses, MonstersGoForTheStoneWhichCracksAtHalfAndLosesTheStage) {
  ASSERT_NO_FATAL_FAILURE(Play(defence));
  ASSERT_TRUE(Shows("Normal/probe01"));
  // The part that is found by path is only a piece of the model. The controller sits on an object
  // above it.
  const auto stone = FindShown("Normal/probe01")->GetAbove<SealStoneController>();
  UnitData& unit = *stone->unit_data;
  // Nothing in the test harms the stone before this point, so the lost health shows that the
  // monsters attack it.
  ASSERT_TRUE(PlayUntil([&] { return unit.hp < unit.maxHp; }, 30));
  EXPECT_EQ(stone->state, eSealStoneState::Normal);
  // Exactly half is already enough to change the model.
  unit.hp = unit.maxHp / 2;
  ASSERT_TRUE(Shows("Broken/probe01"));
  // Leaves the last blow to the monsters, so that the loss comes about through ordinary damage.
  unit.hp = 1;
  ExpectLost(defence, StageResult::Fail);
}

TEST_F(WeeklyLosses, ARevivalLetsTheClockRunOnUntilItLosesAnAnnihilation) {
  ASSERT_NO_FATAL_FAILURE(Play(annihilation));
  Pass(2);
  Die();
  ASSERT_TRUE(Shows("UI_Popup_TowButton_Cost"));
  // The limit passes while the offer is open, and the run must not finish yet. Once the revival is
  // paid the clock runs on, finds the limit exceeded and loses the stage.
  Run().SetPlayTime(Run().GetLimitTime() + 1);
  Pass(1);
  EXPECT_FALSE(Is(InGameManager::InGameStatus::Finish));
  Choose("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  ASSERT_NO_FATAL_FAILURE(ExpectLost(annihilation, StageResult::Fail));
  GiveUp(annihilation);
}

TEST_F(MemoryLobby, AFirstClearShowsItsRewardAndMovesOnToTheNextTheme) {
  ASSERT_NO_FATAL_FAILURE(Play(memory));
  const int points = UserInfo::instance().GetCurrentCharacterStatus().StatPoint;
  // Holds back the list of memories, so that it arrives after the player has moved to another
  // theme.
  server.world.Misbehave({practice::Fault::Kind::late, "SM_BASIC_INFO_MEMORY", 8});
  WinAnd(memory, InGameEvent::ClickedButtonExit);
  ASSERT_TRUE(Shows("FirstReward/Frame"));

  // The back key puts all of it off until the next visit. Meanwhile the player can look at any theme.
  Pass(0.5);
  WithWindows<TrialGame>::Back();
  Pass(0.5);
  // Still set after the back key: it marks the first clear whose reward has yet to be shown.
  EXPECT_TRUE(Memories::stage_open);
  EXPECT_EQ(Memories::GetSelectedThemeID(), 1100);
  for (const int next : {1200, 1300}) {
    Choose("Memories/Next");
    Pass(1);
    EXPECT_EQ(Memories::GetSelectedThemeID(), next);
  }
  EXPECT_EQ(TextAt("LabelClearGrade"), "0/9");
  // Confirms that the list is still on its way. Otherwise the check after the wait would not prove
  // that its arrival leaves theme 1300 selected.
  ASSERT_TRUE(IsAsked(WorldMap_CM_Protocol::CM_BASIC_INFO_MEMORY));
  ASSERT_TRUE(PlayUntil([] { return !IsAsked(WorldMap_CM_Protocol::CM_BASIC_INFO_MEMORY); }));
  EXPECT_EQ(Memories::GetSelectedThemeID(), 1300) << "the theme that the lobby shows";
  // Loading the lobby again stands for the next visit. The reward window returns, and the
  // selection goes back to theme 1100, which it belongs to.
  CommonMethod::LoadLevel(memory.lobby, true);
  ASSERT_TRUE(Shows("FirstReward/Frame"));

  EXPECT_EQ(Memories::GetSelectedThemeID(), 1100);
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().StatPoint, points + 2);
  Pass(0.5);
  Choose("FirstReward/Frame/ButtonUse");
  ASSERT_TRUE(Shows("UI CharacterManagement_CN(Clone)"));
  WithWindows<TrialGame>::Back();
  // The reward is settled once the character window has been closed, and then the lobby moves on
  // to theme 1200.
  ASSERT_TRUE(PlayUntil([] { return !Memories::stage_open; }));
  Pass(1);
  EXPECT_EQ(Memories::GetSelectedThemeID(), 1200);
  EXPECT_EQ(TextAt("LabelClearGrade"), "0/9");
  Choose("ThemeReward/Box");
  // Theme 1200 has no stars yet, so its box gives a message and no reward.
  EXPECT_TRUE(Says("IDS_Check_ClearCondition"));

  // The reward belongs to that theme, although the list shows another one when it arrives.
  Choose("Memories/Prev");
  EXPECT_TRUE(Shows("FX_UI_EpisodeClearRewardBox"));
  server.world.Misbehave({practice::Fault::Kind::late, "SM_GAME_THEME_REWARD_MEMORY", 2});
  Choose("ThemeReward/Box");
  Choose("Memories/Next");
  ASSERT_TRUE(PlayUntil([] { return Memories::FindTheme(1100)->theme_reward; }));
  EXPECT_FALSE(Memories::FindTheme(1200)->theme_reward);

  // The reward's cards show the gained amounts, although the bag had some of these items before.
  ASSERT_TRUE(Shows("Btn_Confirm"));
  // Holds equal amounts more than once, so a surplus card would be noticed too.
  std::multiset<int> amounts;
  for (const auto& card : FindShown("UI_DirectGetItem")->GetAllBelow<UI_ItemObjectSlot>())
    amounts.insert(card->itemInfo->GetAmount());
  EXPECT_EQ(amounts, (std::multiset{3, 10}));
}

TEST_F(MemoryRecords, AFirstClearPaysItsSkillPointsAndARepeatNone) {
  // Makes stage 1102 uncleared again, which a first clear needs.
  Progress().memories.erase(1102);
  Trial second = memory;
  // The first tap picks the stage in the lobby. It is changed in a copy, so the shared trial stays
  // as it is.
  second.taps.front() = "SealedMemoryStage2";
  ASSERT_NO_FATAL_FAILURE(Play(second));
  const auto points = [] { return UserInfo::instance().GetCurrentCharacterStatus().SkillPoint; };
  const int before = points();
  WinAnd(second, InGameEvent::ClickedButtonRepeat);
  EXPECT_EQ(points(), before + 1);
  EXPECT_TRUE(ThisHero().Of<UnseenGains>().skillPoints);
  ASSERT_NO_FATAL_FAILURE(AwaitRun());
  Win();
  ASSERT_TRUE(Shows(second.result));
  // The second win of the same stage adds nothing to the single point of the first.
  EXPECT_EQ(points(), before + 1);

  // Give the hero stat points on the server only. The client receives the total after he has left the stage.
  Leader().wonStatPoints = 7;
  const int statPoints = UserInfo::instance().GetCurrentCharacterStatus().StatPoint;
  PostInGameEvent(InGameEvent::ClickedButtonLobby);
  EXPECT_TRUE(PlayUntil(
      [&] { return UserInfo::instance().GetCurrentCharacterStatus().StatPoint == statPoints + 7; }));
  // The new total of stat points must not bring another skill point with it.
  EXPECT_EQ(points(), before + 1);
}

TEST_F(MemoryRuns, StarsFallWithTheClockAndANextThatIsNotPaidLeavesTheStage) {
  ASSERT_NO_FATAL_FAILURE(Play(memory));
  // Each limit is lost at the next full second: 120.5 still counts as three stars, 121 as two.
  for (const auto& [seconds, stars] : {std::pair{120.5f, 3}, {121, 2}, {181, 1}}) {
    Run().SetPlayTime(seconds);
    Frame(3);
    EXPECT_EQ(Run().GetScore(), stars);
  }
  SpendEntries(memory.content);
  WinAnd(memory, InGameEvent::ClickedButtonNext);
  ASSERT_TRUE(Shows("UI_Popup_TowButton_Cost"));
  // The tap on Next found no entries left, so the selection has to stay on 1103 until the player
  // has paid.
  EXPECT_EQ(Memories::selected_stage_id, 1103);
  EXPECT_EQ(Memories::FindTheme(1100)->clear_count, 7);

  Choose("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  Pass(1);
  PostInGameEvent(InGameEvent::ClickedButtonNext);
  ASSERT_NO_FATAL_FAILURE(AwaitRun());
  // Stage 1103 is the last of its theme, so Next crosses over to the first stage of theme 1200.
  EXPECT_EQ(Main::stageId, 1201);
}

TEST_F(MemoryRuns, ANewcomerToThemHasOneStageWhichCanBeLostAndGivenUp) {
  // Without any cleared memories just the first stage is open, so the tap list must point to it.
  Progress().memories.clear();
  Trial first = memory;
  first.taps.front() = "SealedMemoryStage1";
  ASSERT_NO_FATAL_FAILURE(Play(first));
  Die();
  Choose("UI_Popup_TowButton_Cost/Frame/CancelButton");
  ASSERT_NO_FATAL_FAILURE(ExpectLost(first, StageResult::Fail));
  Choose("SealedMemoryStage2");
  // The loss has not opened the second stage: tapping it brings up no window to start from.
  EXPECT_FALSE(IsShown("UI_StageReady"));
  GiveUp(first);
}

} // namespace
