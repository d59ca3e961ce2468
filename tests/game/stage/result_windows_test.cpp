/*
 * Checks the windows that interrupt or end a stage, without a stage running. The fixture prepares
 * a result and the player's data, and listens for the events that the buttons post. A test builds
 * windows from their prefabs with MakeAll() or Make(), opens most of them by raising an event with
 * a payload, taps, and compares what arrived in raised. Results unfold in timed steps run by
 * UI_SequenceManager, so many checks depend on when they are made.
 */
#include "app/showrooms/stage_stars.h"
#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "engine/widgets/tap_target.h"
#include "features/dungeons/stage_menus.h"
#include "features/notices/ui_season_reward_popuop.h"
#include "hud/in_game_events.h"
#include "kit/class_ids.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/hero/hero.h"
#include "stage/results/result_window.h"
#include "stage/results/ui_result_get_item.h"
#include "stage/results/ui_sequence_manager.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_result_info.h"
#include "stage/windows/ui_in_game_play_count.h"
#include "stage/windows/ui_start_message.h"
#include "tables/local_text.h"
#include "ui/popups/stage_popups.h"

namespace {

using enum InGameEvent;

// Exp counts within the current level, out of needed. A needed of 0 describes a hero who can't
// rise any more.
CharacterStatus Hero(std::int32_t heroClass, int level, std::int64_t exp, std::int64_t needed = 1'000) {
  CharacterStatus hero(heroClass);
  hero.Level = level;
  hero.Exp = exp;
  hero.NextLevelExp = needed;
  return hero;
}

// Replaces the stage's runner, and records which events the buttons post.
class StageWindowsTest : public WindowGame {
 public:
  StageWindowsTest() {
    // Sets up the events for the hub's object, before the listeners below are added to the hub.
    EventManager::instance().CreateEventState(EventOwner<InGameEvent>(), 0, 0, hub.Object(),
                                              [] { return true; });
    // Only these eight events are recorded, so a button that posts another one would seem to do
    // nothing. The event is captured by value, because the handler outlives the loop.
    for (const InGameEvent event :
         {ClickedButtonGiveUp, ClickedButtonRevival, ClickedButtonExit, ClickedButtonLobby,
          ClickedButtonRepeat, ClickedButtonNext, ClickedButtonPause, ClickedButtonContinue})
      OnInGameEvent(hub, event, [this, event](EventParam&) { raised.push_back(event); });
    UserInfo::instance().Account().LeaderCharater = warrior;
    // These are the heroes as they were before the stage, and LevelUpInfos holds them as they are
    // after it. By default the warrior goes from 400 to 500 of 1,000 and stays at level 3.
    SingleDungeonData::instance().listMyStatusData = {Hero(warrior, 3, 400), Hero(archer, 5, 100)};
    result.LevelUpInfos = {Hero(warrior, 3, 500)};
    result.singleDungeonPlayData = {
        .dungeonType = 4, .playCount = 2, .ticketID = 56005001, .ticketCount = 1'200};
  }

  // Creates these windows, and removes the former ones.
  void MakeAll(std::initializer_list<std::string> paths) {
    // The former windows go first, so that a search by name can't find a button of theirs.
    if (ui) ui->Destroy();
    std::string lines;
    // A window is named after the last part of its path: "InGameUIPart/UI_InGameResultTypeA" is
    // placed at "UI_InGameResultTypeA". A path without a slash would be used whole, since npos + 1
    // is 0.
    for (const std::string& path : paths)
      lines +=
          fmt::format(R"(<include template="Prefabs/{}" at="{}"/>)", path, path.substr(path.rfind('/') + 1));
    ui = Interface(lines);
    Frame();
  }
  template <class Window>
  Window& Make(const std::string& folder = "OutGame/StageWindows/") {
    // The prefab's name comes from the class, so the two must agree. The returned reference is
    // valid until MakeAll() is called again.
    MakeAll({folder + KindOf<Window>().name});
    return *ui->GetBelow<Window>(true);
  }
  static void Raise(InGameEvent event, Value payload = {}) {
    // The payload is set right after posting, and the two frames let the windows receive the event
    // and react.
    PostInGameEvent(event).param = std::move(payload);
    Frame(2);
  }
  void OpenStoryResult() {
    MakeAll({"InGameUIPart/UI_InGameResultTypeA", "InGameUIPart/UI_InGamePlayCount"});
    Raise(OpenStageResultUI, result);
  }
  static std::string OfLeader(const std::string& label) { return TextAt("Main/Active/Middle/Info/" + label); }
  // Looks every 0.05, often enough to catch states that pass quickly, such as a level on the way
  // to a higher one.
  static bool Comes(const std::function<bool()>& condition) { return Within(20, condition, 0.05); }
  // A sequence manager that has switched itself off means that all steps are done. The current
  // windows must contain one.
  bool SequenceEnds() const {
    return Comes([this] { return !ui->GetBelow<UI_SequenceManager>()->Enabled(); });
  }

  CommonClass::StageResultInfo result;
  Ref<SceneObject> ui;
  // Events in the order they arrived. Tests empty it between taps to see what a single one posted.
  std::vector<InGameEvent> raised;
};

} // namespace

TEST_F(StageWindowsTest, EachButtonRaisesItsEventAndANewStageHidesItsWindow) {
  using Buttons = std::map<std::string, InGameEvent>;
  // The buttons shared by both story results, ResultTypeA and ResultTypeB.
  const Buttons four{{"btn_01", ClickedButtonExit},
                     {"btn_02", ClickedButtonLobby},
                     {"btn_03", ClickedButtonRepeat},
                     {"btn_04", ClickedButtonNext}};
  const auto waysOut = [](std::string exit) {
    return Buttons{{exit, ClickedButtonExit}, {"btn_Exit_lobby", ClickedButtonLobby}};
  };
  // Each row holds the end of the window's name, the event that opens it, and what each of its
  // buttons must post.
  const std::tuple<std::string, InGameEvent, Buttons> windows[] = {
      {"ResultTypeA", OpenStageResultUI, four},
      {"ResultTypeB", OpenStageResultUI, four},
      {"ResultPVE", OpenStageResultUI, {{"btn_EndStage", ClickedButtonExit}}},
      {"ResultGuildWar", OpenStageResultUI, {{"btn_exit", ClickedButtonExit}}},
      {"ResultInfo", OpenStageResultUI, {{"btn_exit", ClickedButtonExit}}},
      {"ResultAdventure", OpenStageResultUI, waysOut("btn_Exit_stageSelect")},
      {"ResultSealedMemory", OpenStageResultUI, waysOut("btn_Exit_stageSelect")},
      {"ResultOrdeal", OpenStageResultUI, waysOut("btn_Confirm")},
      {"ResultWayOfAsceticism", OpenStageResultUI, waysOut("btn_NextStage")},
      {"lStageFail", OpenStageFailUI, {{"ExitButton", ClickedButtonExit}}},
      {"lStageDraw", OpenStageDrawUI, {{"ExitButton", ClickedButtonExit}}},
      {"DecisionExit",
       OpenDecisionExit,
       {{"ButtonContinue", ClickedButtonContinue}, {"ButtonGiveUp", ClickedButtonGiveUp}}},
      {"DecisionRevival",
       OpenDecisionRevival,
       {{"OkButton", ClickedButtonRevival}, {"CancelButton", ClickedButtonExit}}},
  };
  EventManager::instance().CreateEventState(EventOwner<InGameEvent>(), 7, 0, hub.Object(),
                                            [] { return false; });
  for (const auto& [name, open, buttons] : windows) {
    SCOPED_TRACE(name);
    MakeAll({"InGameUIPart/UI_InGame" + name});
    EXPECT_FALSE(IsShown("UI_InGame" + name));
    Raise(open, true); // without a result, an empty one is shown
    // Only results hold their buttons back at first. The fail, draw and decision windows must take
    // a tap at once.
    if (name.starts_with("Result")) {
      EXPECT_NE(TapTarget(buttons.begin()->first).problem, "") << "a tap now was meant for the fight";
      Wait(2);
    }
    for (const auto& [button, event] : buttons) {
      Tap(button);
      Frame();
      // Taking the list out also empties it, so each button is compared alone and has to post
      // exactly one event.
      EXPECT_EQ(std::exchange(raised, {}), std::vector{event}) << button;
    }
    Raise(GameInitialize);
    EXPECT_FALSE(IsShown("UI_InGame" + name));
  }
}

TEST_F(StageWindowsTest, TheLeaderRisesThroughHisLevelsAndThePlayCountFollows) {
  result.LevelUpChar = {{warrior, 2}};
  // The leader stands second here, so he has to be found by his class and not by his place. He
  // rises from level 3 by 2, which ends at 5 with 100 of 2,000.
  result.LevelUpInfos = {Hero(archer, 5, 300), Hero(warrior, 5, 100, 2'000)};
  result.lst_reward_item = {MakeItem(41001001), MakeItem(57001001)};
  OpenStoryResult();
  EXPECT_EQ(OfLeader("Level"), "3.");
  EXPECT_EQ(OfLeader("Bar/Exp"), "400/1,000");
  // The level in between must be seen. The level-up sign and the play count may come only after
  // the last step.
  ASSERT_TRUE(Comes([] { return OfLeader("Level") == "4."; }));
  EXPECT_FALSE(IsShown("Main/Active/LevelUp"));
  EXPECT_FALSE(IsShown("UI_InGamePlayCount"));
  ASSERT_TRUE(SequenceEnds());
  EXPECT_TRUE(IsShown("Main/Active/LevelUp"));
  EXPECT_EQ(OfLeader("Level") + OfLeader("Bar/Exp"), "5.100/2,000");
  const auto cards = ui->GetAllBelow<UI_ResultGetItemSlot>();
  ASSERT_EQ(cards.size(), 2);
  // Cards lie 142 apart around the middle, so two of them are at 71 and -71, the first one on the
  // right.
  EXPECT_FLOAT_EQ(cards[0]->Object().LocalPosition().x, 71);
  EXPECT_FLOAT_EQ(cards[1]->Object().LocalPosition().x, -71);
  // The 2 plays and the 1,200 tickets come from the fixture's singleDungeonPlayData.
  EXPECT_EQ(TextAt("FreeInfo/lb_ticket_value") + " " + TextAt("TicketInfo/lb_ticket_value"), "2/5 1,200");
  EXPECT_EQ(TextAt("TicketInfo/lb_ticket_title"), Text("IDS_Dungeon_PVPTicket"));
  UI_InGamePlayCount::instance->SetFreeTicket(5);
  EXPECT_EQ(TextAt("FreeInfo/lb_ticket_value"), "5/5");
  ExpectGoodLooks();
}

TEST_F(StageWindowsTest, StepsWithNothingToShowEnd) {
  result.LevelUpChar = {{warrior, 1}};
  result.LevelUpInfos = {Hero(archer, 60, 0, 0)}; // at the highest level, and the leader isn't included
  OpenStoryResult();
  // Steps without a leader to raise or items to show must finish by themselves, or the sequence
  // would wait forever.
  EXPECT_TRUE(SequenceEnds());
  EXPECT_FALSE(IsShown("Heroes/Sub"));
}

TEST_F(StageWindowsTest, APlayerWithAFullBagReadsWherePrizesAre) {
  // One place and one item in it: the bag is full, though nothing has been mailed yet.
  UserInfo::instance().GetCurrentCharacterStatus().MaxInvenSize = 1;
  GameItem::instance->AddInventoryItemData(MakeItem(11011001), false);
  result.lst_reward_item = {MakeItem(41001001)};
  OpenStoryResult();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Result_BagFull"));
  Wait(5); // until that tooltip has gone
  // With names given, the same result must list them instead of only saying that the bag is full.
  result.mailed = {"Heroic Bow", "Herb"};
  Raise(OpenStageResultUI, result);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Result_Mailed", "Heroic Bow, Herb"));
}

TEST_F(StageWindowsTest, BetterPiecesAreOfferedUntilOneIsWornThatBeatsTheRest) {
  // Puts the leader at level 3, the same as in the result.
  UserInfo::instance().GetCurrentCharacterStatus().Level = 3;
  // Three equal pieces make three possible offers. Closing the first brings the second, and
  // wearing that one makes the third pointless.
  result.lst_reward_item.assign(3, MakeItem(11011001));
  result.LevelUpInfos = {Hero(warrior, 3, 900)};
  OpenStoryResult();
  const auto isOffered = [] { return IsShown("HighRank/Popup/Popup_Group"); };
  ASSERT_TRUE(Within(2.5, isOffered)) << "the player may soon go on to the next stage";
  ExpectGoodLooks("Popup_Group");
  EXPECT_TRUE(Comes([] { return OfLeader("Bar/Exp") == "900/1,000"; })) << "the offer is still open";
  Tap("Popup_Group/ButtonClose");
  ASSERT_TRUE(Comes(isOffered));
  // Raised directly, as if the player had put the offered piece on. The sequence must then end
  // without another offer.
  Raise(ChangeToHighLevelItem);
  EXPECT_TRUE(SequenceEnds());
}

TEST_F(StageWindowsTest, SkippingShowsTheFinalLevelAndAllItems) {
  // Two stars out of three, so the third slot stays empty.
  result.ClearGrade = 2;
  result.LevelUpChar = {{warrior, 2}};
  result.LevelUpInfos = {Hero(warrior, 5, 100)};
  result.lst_reward_item.assign(5, MakeItem(41001001));
  OpenStoryResult();
  // The tap has to come while the level is still rising, to show that the rest is skipped and
  // level 5 appears at once.
  ASSERT_TRUE(Comes([] { return OfLeader("Level") == "4."; }));
  Tap("Veil");
  Wait(1.5);
  EXPECT_TRUE(IsShown("Slot2/Star"));
  EXPECT_FALSE(IsShown("Slot3/Star")); // not earned
  EXPECT_EQ(OfLeader("Level"), "5.");
  const auto cards = ui->GetAllBelow<UI_ResultGetItemSlot>();
  ASSERT_EQ(cards.size(), 5);
  // The fourth card lies one step of 142 to the right of the fifth.
  EXPECT_FLOAT_EQ(cards[3]->Object().LocalPosition().x - cards[4]->Object().LocalPosition().x, 142);
}

TEST_F(StageWindowsTest, WhoStrikesOnWhenTheFightHasEndedChoosesNothing) {
  OpenStoryResult();
  for (int blow = 0; blow < 4; ++blow) {
    Wait(1);
    // A blow lands each second, and btn_04 still can't be touched after the fourth. It takes a tap
    // only once 2 seconds have passed without a blow.
    Tap("Veil");
    EXPECT_FALSE(FindShown("btn_04")->Get<Button>()->Touchable());
  }
  Wait(2);
  Tap("btn_04");
  Frame();
  EXPECT_EQ(raised, std::vector{ClickedButtonNext});
}

TEST_F(StageWindowsTest, TheBackKeyIsDeadForTheFirstSecondsOfAResult) {
  OpenStoryResult();
  // Forgets earlier events, presses back and gives the event one frame to arrive, so that the
  // returned list shows what the key means just now.
  const auto meaning = [this] {
    raised.clear();
    ResultWindow::GoBack();
    Frame();
    return raised;
  };
  // Nothing happens at 3.8 seconds, but 0.4 later the key leaves the stage, so the limit lies near
  // 4.
  Wait(3.8);
  EXPECT_THAT(meaning(), testing::IsEmpty());
  Wait(0.4);
  EXPECT_THAT(meaning(), testing::ElementsAre(ClickedButtonExit));
  Raise(CloseStageResultUI);
  // Once the result is closed, the key pauses the fight again.
  EXPECT_THAT(meaning(), testing::ElementsAre(ClickedButtonPause));
}

TEST_F(StageWindowsTest, TheRunnerNamesTheStageAndTheButtons) {
  MakeAll({"InGameUIPart/UI_InGameResultTypeB"});
  // The name and the texts arrive before the window opens and must still be there when it is
  // shown.
  Raise(SetResultUIStageName, "Marsh");
  PostInGameEvent<EventParamInGameResult>(SetResultUI).SetInfo("A", "B", "C");
  Raise(OpenStageResultUI, result);
  EXPECT_EQ(TextAt("label_stage_name") + TextAt("label_title") + TextAt("btn_03/spt_ButtonBackground/Text") +
                TextAt("btn_04/spt_ButtonBackground/Text"),
            "MarshABC");
  // An empty name hides the label instead of leaving it blank.
  Raise(SetResultUIStageName, "");
  EXPECT_FALSE(IsShown("label_stage_name"));
}

TEST_F(StageWindowsTest, TheBackKeyLeavesAFailBannerWithoutAButton) {
  MakeAll({"InGameUIPart/UI_InGamelStageFail"});
  // With false as the payload the banner offers no button, which leaves the back key as the only
  // way out.
  Raise(OpenStageFailUI, false);
  EXPECT_FALSE(IsShown("UI_InGamelStageFail/Frame/ExitButton"));
  Back();
  Frame();
  EXPECT_EQ(raised, std::vector{ClickedButtonExit});
  // Leaving must also take the banner off the hub's popups.
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(StageWindowsTest, VictoryAndDefeatTellTheirOpeners) {
  std::string told;
  CommonMethod::CreateEventOpenPopupDefeat([&] { told += "D"; });
  Wait(0.5);
  Tap("UI_Popup_Defeat/ExitButton");
  CommonMethod::CreateEventClosePopupDefeat();
  CommonMethod::CreateEventOpenPopupVictory([&] { told += "V"; });
  Wait(0.5);
  Tap("UI_Popup_Victory/ExitButton");
  EXPECT_EQ(told, "DV");
  // The effect is an object of its own and not part of the window. The reference turns empty once
  // the object is destroyed, which closing the window has to bring about.
  const Ref<SceneObject> effect = FindObject("FX_UI_ResultStageClear(Clone)");
  ASSERT_TRUE(effect);
  CommonMethod::CreateEventClosePopupVictory();
  Frame(2);
  EXPECT_FALSE(effect);
}

TEST_F(StageWindowsTest, TheStartMessageHandsOverUnlessTheRaidGoesOn) {
  auto& message = Make<UI_StartMessage>();
  int started = 0;
  message.Activate([&] { ++started; });
  EXPECT_EQ(Main::stageId, 101);
  EXPECT_TRUE(Comes([&] { return started == 1; }));
  // The raid that goes on is tried first and adds nothing, so the count stays at 1. The one that
  // ends early then raises it to 2.
  for (const bool staysRaid : {true, false}) {
    NetworkManager::instance().isRaidMode = true;
    message.Activate([&] { ++started; });
    // Changed right after the message has opened: the raid sign is shown either way, and what
    // counts is the mode at the end of the message.
    NetworkManager::instance().isRaidMode = staysRaid;
    EXPECT_TRUE(IsShown("UI_StartMessage/Raid"));
    Wait(3.2);
    EXPECT_EQ(started, staysRaid ? 1 : 2);
  }
}

TEST_F(StageWindowsTest, TheMenuStopsTimeAndHidesWhenItHasShrunk) {
  Make<UI_Menu_mmo>().Activate();
  // Time stands still in the stage, yet the menu's own movement has to go on, or it could never
  // grow or shrink.
  Wait(0.3);
  EXPECT_EQ(Time().scale, 0);
  Tap("Frame/Continue");
  // The stage goes on at once, while the menu is still visible until it has shrunk.
  EXPECT_EQ(Time().scale, 1);
  EXPECT_TRUE(IsShown("UI_Menu_mmo"));
  Wait(0.3);
  EXPECT_FALSE(IsShown("UI_Menu_mmo"));

  UI_Menu_mmo::instance->Activate();
  Wait(0.3);
  Tap("Frame/GiveUp");
  // Giving up has to restore the time too, or whatever comes next would stand still.
  EXPECT_EQ(Time().scale, 1);
}

TEST_F(StageWindowsTest, BothSeasonsAreToldInTurn) {
  MakeAll({"OutGame/OutGame_Common/UI_PvpSeasonResult"});
  Receive_SeasonReward season;
  // Both seasons have a reward, so one window has to tell them one after the other: the first OK
  // changes the title, and the second closes it.
  season.nCombatSeasonReward = season.nFreebattleSeasonReward = 1;
  ui->GetBelow<UI_SeasonRewardPopuop>()->init(season);
  for (const char* title : {"IDS_Battle_PopUp_Title", "IDS_FreeBattle_PopUp_Title"}) {
    EXPECT_EQ(TextAt("UI_PvpSeasonResult/Frame/LabelTitle"), Text(title));
    Tap("UI_PvpSeasonResult/Frame/ButtonOK");
  }
  EXPECT_FALSE(IsShown("UI_PvpSeasonResult"));
  EXPECT_FALSE(hub.IsPopup());
}
