// Single play against the practice server: entering, leaving, paying, and errors.
#include "entry/steps/entry_manager.h"
#include "hud/in_game_events.h"
#include "kit/reconnect.h"
#include "kit/single_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "practice/player/hero_stats.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/entry_payment.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/stage_info.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/local_text.h"
#include "ui/menu/enter_content.h"
#include "ui/popups/social_popups.h"

namespace {

using enum WorldMap_CM_Protocol;
using practice::Refusal;

constexpr auto story = SingleDungeonType::STORY;
constexpr std::uint32_t storyTicket = 56001001;

// Offers two ways through a stage. Finish, ClaimTheme and Reload send a single request and wait
// for its answer, while StartFromTheMap, EndTale and EndStage work through the client's windows
// and its InGameManager.
class SinglePlay : public SingleGame {
 public:
  // Makes a new object on each call, so that a wait which calls it repeatedly can notice free
  // plays that arrive later.
  static EntryPayment Payment() { return EntryPayment(*EntryPayment::RulesOf(story)); }

  // Returns the answer, or null if the server refuses the request.
  template <class Reply>
  static std::shared_ptr<Reply> Ask(auto request) {
    // Has three states: empty while nothing has come, a null pointer after a refusal, and
    // otherwise the reply. Without the optional, a refusal would look like an answer that is still
    // on its way.
    std::optional<std::shared_ptr<Reply>> answer;
    AskOnce(std::move(request),
            {std::nullopt, [&](const Reply& reply) { answer = std::make_shared<Reply>(reply); },
             [&] { answer = nullptr; }});
    EXPECT_TRUE(InTime([&] { return answer.has_value(); }));
    // A timeout gives null as well, but then the check above has already failed the test.
    return answer.value_or(nullptr);
  }
  static auto Finish(std::uint32_t stage, std::uint16_t seconds) {
    Request_Game_Finish_Grow request(CM_GAME_FINISH_GROW);
    // The token comes from the latest start. The server refuses a finish that carries a different
    // one.
    request.info = {
        .nStartTocken = Single().dungeonStartToken, .nStageID = stage, .nStageClearTime = seconds};
    return Ask<Receive_Game_Finish_Grow>(std::move(request));
  }
  static auto ClaimTheme(std::uint32_t theme) {
    Request_Game_Theme_reward_Grow request(CM_GAME_THEME_REWARD_GROW);
    request.nThemeID = theme;
    return Ask<Receive_Game_Theme_reward_Grow>(std::move(request));
  }
  // The reply itself is dropped. Callers need the client's own data, which is up to date when this
  // returns.
  static void Reload() { Ask<Receive_Basic_Info_Grow>(Request_Basic_Info_Grow(CM_BASIC_INFO_GROW)); }
  static void StartFromTheMap() {
    // The first step that fails ends the sequence, so callers wrap it in ASSERT_NO_FATAL_FAILURE
    // to stop there too.
    for (const auto* step : {"StageIcon1", "Character_02", "UI_ScrollItemSelectGuardian(Clone)",
                             "DecisionButton", "StartButton"}) {
      Wait(0.6);
      ASSERT_NO_FATAL_FAILURE(TapWhenShown(step));
    }
  }
  // Plays that stage of the tale, and returns to the map once the result is shown.
  static void EndTale(std::string_view icon, StageResult result, std::string_view window) {
    Tap("TabClass");
    Wait(0.8);
    TapWhenShown(icon);
    TapWhenShown("StartButton");
    ASSERT_TRUE(Reaches("Trial_Memory"));
    // The start has taken one of the five free plays. The tale has a count of its own, apart from
    // that of the story.
    EXPECT_EQ(EntryPayment(*EntryPayment::RulesOf(SingleDungeonType::SEALSTONE)).freePlays, 4);
    EndStage(result, window);
  }
  static void EndStage(StageResult result, std::string_view window) {
    // The scene can be active before its manager exists, so reaching it isn't enough to call
    // GameFinish.
    ASSERT_TRUE(InTime([] { return InGameManager::instance != nullptr; }));
    InGameManager::instance->GameFinish(result);
    // The exit is only posted once the result is on the screen, which means that the finish has
    // been dealt with.
    ASSERT_TRUE(InTime([window] { return IsShown(window); }));
    PostInGameEvent(InGameEvent::ClickedButtonExit);
    ASSERT_TRUE(Reaches("StageSelectTemp4"));
    Wait(3);
  }
  // Waits longer than the client waits for an answer.
  static void ExpectToStayConnected() {
    Frame(450, 0.1);
    EXPECT_FALSE(IsShown("UI_PopupExit"));
  }
};

class NewcomersStory : public SinglePlay {
 public:
  // Replaces the inherited SetUp without calling it: a newcomer comes through the town, and the
  // hero must exist there before the content is entered.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
    ASSERT_TRUE(InTime([] { return Hero() != nullptr; }));
    EnterContent(SingleDungeonType::STORY);
    ASSERT_TRUE(Reaches("StageSelectTemp4"));
  }
};

TEST_F(SinglePlay, ARiderSeesThePowerWithWhichHeFights) {
  // The flag is set on the server's hero only. The client learns the resulting power from the
  // message that follows.
  Leader().isRiding = true;
  practice::SendBattlePower(server.world, Client());
  Frame(3);
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().TotalPower,
            static_cast<int>(practice::HeroStats(Leader(), false).BattlePower()));
}

// Follows two runs from payment to reward. Stage 103 brings the star that theme 100 lacks, and
// stage 203 then moves the story on to 301.
TEST_F(SinglePlay, AStageIsPaidForGradedAndRewardedOnce) {
  EXPECT_EQ(Single().PlayStage, 203);
  EXPECT_EQ(TextAt("Group_Count/Count/LabelValue"), "5");
  EXPECT_FALSE(ClaimTheme(100)); // one star is missing

  AskForStage(103);
  ASSERT_TRUE(Reaches("Stage_103"));
  EXPECT_EQ(Payment().freePlays, 4);
  ASSERT_EQ(TeamStatuses::instance().dicStatus.size(), 2u);
  const auto leader = TeamStatuses::instance().GetTeamCharacterStatusData("Veteran10101001");
  // Client and server each work out the hit points, and the two results may differ by at most 1.
  EXPECT_NEAR(leader->GetMaxHP(), practice::HeroStats(Leader()).MaxHp(), 1);

  const auto gold = Leader().purse.Amount(WealthType::Gold);
  const auto result = Finish(103, 120);
  ASSERT_TRUE(result);
  EXPECT_EQ(result->sInfo.nIsStageClearGrade, 3);
  EXPECT_GT(result->sInfo.nCharacterFinalGold, gold);
  EXPECT_EQ(result->listEquip.size(), 1u);
  EXPECT_EQ(result->listCost.at(0).item_qty, 1); // the gained amount, not the 120 of his stack
  const auto paid = Leader().purse.Amount(WealthType::Gold);
  EXPECT_EQ(Finish(103, 120)->sInfo.nCharacterFinalGold, paid); // a repeated request gets the same answer
  EXPECT_EQ(Leader().purse.Amount(WealthType::Gold), paid);
  // Only the token differs from the request that was answered twice above, and that alone makes
  // the server refuse it.
  ++Single().dungeonStartToken;
  EXPECT_FALSE(Finish(103, 120));
  // The same claim was refused at the beginning. Now the star is there, but the reward can be
  // taken only once.
  EXPECT_TRUE(ClaimTheme(100));
  EXPECT_FALSE(ClaimTheme(100));

  AskForStage(203);
  ASSERT_TRUE(Reaches("Stage_203"));
  // Each 10'000 adds the whole base amount once more, hence the factor 2 in the checks below.
  Leader().rankBonuses = {{3022, 10'000}, {3023, 10'000}}; // gives twice the experience and gold
  const auto last = Finish(203, 151);
  ASSERT_TRUE(last);
  EXPECT_EQ(last->sInfo.nIsStageClearGrade, 2);
  const int level = practice::LevelOfStage(203);
  EXPECT_GE(last->sInfo.nCharacterRewardExp, 2u * practice::expPerStageLevel * level);
  EXPECT_GE(last->sInfo.nCharacterRewardGold, 2u * practice::goldPerStageLevel * level);
  Reload();
  EXPECT_EQ(Single().PlayStage, 301);
  EXPECT_EQ(Single().ThemeReward.size(), 1u);
}

TEST_F(SinglePlay, ABonusStageIsWonOnceADay) {
  constexpr std::uint32_t bonus = 104;
  // Reloads first, so that it judges the present state of the server. A stage that is absent from
  // the list counts as closed, just like one that has been won.
  const auto isOpen = [] {
    Reload();
    const auto entry = std::ranges::find(Single().Stage, static_cast<std::int32_t>(bonus), &StageInfo::ID);
    return entry != Single().Stage.end() && !entry->IsClear;
  };
  EXPECT_FALSE(isOpen()); // one star is missing
  AskForStage(103);
  ASSERT_TRUE(Reaches("Stage_103"));
  ASSERT_TRUE(Finish(103, 60));
  EXPECT_TRUE(isOpen());
  AskForStage(bonus);
  ASSERT_TRUE(Reaches("Trial_Memory"));
  const auto result = Finish(bonus, 50);
  ASSERT_TRUE(result);
  // A bonus stage has no successor, and the story still continues at 203 after it.
  EXPECT_EQ(result->sInfo.nNextStageID, 0u);
  EXPECT_FALSE(isOpen());
  EXPECT_EQ(Single().PlayStage, 203);
  PassMidnight();
  EXPECT_TRUE(isOpen());
}

TEST_F(SinglePlay, FreePlaysComeFirstThenTicketsThenEitherCurrency) {
  using enum EnterTicketType;
  EXPECT_EQ(Payment().type, Free);
  Entries().freePlays = 0;
  Reload();
  EXPECT_EQ(Payment().type, Ticket);
  // True means that the start can go ahead. When a currency has to be used, Settle returns false
  // and asks for confirmation, and its callback runs after the recharge.
  EXPECT_TRUE(Payment().Settle({}));
  // Adding the negative count empties the stack, which leaves only the currencies to pay with.
  Leader().bag.AddToStack(storyTicket, -Leader().bag.Count(storyTicket));

  for (const auto& [type, currency] : {std::pair{Cash1, WealthType::Crystal}, {Cash2, WealthType::Cash}}) {
    Reload();
    ASSERT_EQ(Payment().type, type);
    // The balance that must remain is worked out before Settle, while the price still belongs to
    // the recharge that is about to be bought.
    const auto left = UserInfo::instance().GetGoods(currency) - Payment().Price();
    bool recharged = false;
    EXPECT_FALSE(Payment().Settle([&] { recharged = true; }));
    TapWhenShown("Frame/ConfirmButton");
    ASSERT_TRUE(InTime([&] { return recharged; }));
    EXPECT_EQ(UserInfo::instance().GetGoods(currency), left);
    EXPECT_EQ(Payment().freePlays, 5);

    // Uses up the new plays and the rest of this currency, so that the next round has to fall back
    // on the next way to pay. The purse is changed on the server, therefore SendWealth passes the
    // balance on to the client.
    Entries().freePlays = 0;
    Leader().purse.Spend(currency, left);
    practice::SendWealth(server.world, Client(), currency);
  }
  Reload();
  EXPECT_EQ(Payment().type, Dont);
  EXPECT_FALSE(Payment().Settle({}));
  // A recharge would still be allowed. The entry fails only because both currencies have been
  // spent.
  EXPECT_EQ(Payment().rechargesLeft, 1);
}

TEST_F(SinglePlay, MidnightBringsFreePlaysToAStageThatIsOpen) {
  for (const auto& [tab, content] :
       {std::pair{"TabStory", story}, {"TabClass", SingleDungeonType::SEALSTONE}}) {
    SCOPED_TRACE(tab);
    // Each content has its own count, so the one that belongs to the tab must be spent.
    SpendEntries(content);
    Reload();
    Tap(tab);
    Wait(0.8);
    TapWhenShown("StageIcon1");
    ASSERT_TRUE(InTime([] { return IsShown("UI_StageReady"); }));
    // Noted before midnight, because the new counts have to appear in the open window without
    // changing its stage.
    const std::int32_t stage = UI_StageReady::instance->stageID;
    PassMidnight();
    EXPECT_TRUE(InTime([] { return TextAt("StartButton/Label").ends_with("(5/5)"); }));
    EXPECT_EQ(TextAt("Group_Count/Count/LabelValue"), "5");
    EXPECT_EQ(UI_StageReady::instance->stageID, stage);
    // Closes the window, so that the next round can tap its tab on the map.
    Back();
    Wait(0.6);
  }
}

TEST_F(SinglePlay, MidnightOpensABonusStageOnTheMapThatIsShown) {
  constexpr std::string_view icon = "Bonus1/Normal";
  // The stars exist only on the server at first, so the icon stays hidden. The refresh at midnight
  // has to show it without a change of scene.
  practice::ClearStages(*Client().player, 30); // with all stars
  EXPECT_FALSE(IsShown(icon));
  PassMidnight();
  EXPECT_TRUE(InTime([&] { return IsShown(icon); }));
}

TEST_F(SinglePlay, ARechargeThatWasOfferedBeforeMidnightCostsNothingBehindIt) {
  SpendEntries(story);
  Reload();
  // Read from the server's purse, so a charge that the client doesn't display would be noticed
  // too.
  const auto crystals = Leader().purse.Amount(WealthType::Crystal);
  EXPECT_FALSE(Payment().Settle({}));
  PassMidnight();
  EXPECT_TRUE(InTime([] { return Payment().freePlays == 5; }));
  // This confirms the offer from before midnight. As the free plays are back by now, it must no
  // longer buy anything.
  TapWhenShown("Frame/ConfirmButton");
  Wait(1);
  EXPECT_EQ(Leader().purse.Amount(WealthType::Crystal), crystals);
}

TEST_F(SinglePlay, WhatMidnightHasBroughtIsAskedForAgainAfterARefusal) {
  SpendEntries(story);
  Reload();
  // The refusal hits the request with which the client fetches the new counts, so the five plays
  // can only arrive through another request.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_BASIC_INFO_GROW"});
  PassMidnight();
  EXPECT_TRUE(InTime([] { return Payment().freePlays == 5; }));
}

TEST_F(SinglePlay, ARechargeWhoseAnswerIsLateIsPaidForOnce) {
  SpendEntries(story);
  AskForEntries({});
  // Wait until the lobby shows the price of a recharge.
  EXPECT_TRUE(InTime([] { return IsShown("Group_Count/Btn_CountCharge"); }));
  server.world.Misbehave({practice::Fault::Kind::late, "SM_GAME_FREEUSE_INIT", 3});
  EXPECT_FALSE(Payment().Settle({}));
  TapWhenShown("Frame/ConfirmButton");
  // The first recharge is still unanswered here, as its answer takes 3 and only 1 is waited below.
  // The second call must not offer another one, or the player would pay twice.
  EXPECT_FALSE(Payment().Settle({}));
  Wait(1);
  EXPECT_FALSE(IsShown("Frame/ConfirmButton"));
  EXPECT_TRUE(InTime([] { return Payment().freePlays == 5; }));
  EXPECT_EQ(Entries().recharges, 1);
}

TEST_F(SinglePlay, TheLeadersTaleIsPlayedFromTheMap) {
  // Winning the stage behind this icon completes the chapter, so the map moves on to the next one,
  // whose first stage is 1201.
  ASSERT_NO_FATAL_FAILURE(EndTale("StageIcon3", StageResult::Success, "UI_InGameResultTypeA/btn_01"));
  EXPECT_EQ(TextAt("Panel/Name/Label"), Text("IDS_Seal_Chapter_2"));
  EXPECT_EQ(TextAt("Group_Count/Count/LabelValue"), "4");
  Wait(3); // until the animation of the new chapter has ended
  TapWhenShown("StageIcon1");
  EXPECT_TRUE(InTime([] { return IsShown("UI_StageReady"); }));
  EXPECT_EQ(UI_StageReady::instance->stageID, 1201);
}

TEST_F(NewcomersStory, OpensTheTaleWithTheLevelForIt) {
  // Set on the server's hero before the stage, so the tale must open with what the client has
  // learned by the end of the run, without a new sign-in.
  Client("Newbie").player->Leader().totalExp = practice::ExpOfLevel(15);
  AskForStage(101);
  ASSERT_TRUE(Reaches("Stage_101"));
  ASSERT_NO_FATAL_FAILURE(EndStage(StageResult::Success, "UI_InGameResultTypeA/btn_01"));
  Tap("TabClass");
  Wait(0.8);
  Tap("StageIcon1");
  EXPECT_TRUE(InTime([] { return IsShown("UI_StageReady"); }));
}

TEST_F(SinglePlay, WhoLosesInTheTaleComesBackToIt) {
  ASSERT_NO_FATAL_FAILURE(EndTale("StageIcon1", StageResult::Fail, "UI_InGamelStageFail"));
  EXPECT_EQ(TextAt("Panel/Name/Label"), Text("IDS_Seal_Theme_1100"));
}

TEST_F(SinglePlay, TheTaleOpensOnceForTwoTapsAndAnOutageLeadsBackToItsMap) {
  Tap("TabClass");
  Wait(0.8);
  Tap("StageIcon3");
  // Tapped again before the window is there. If two windows were opened, the single step back
  // below would leave one on the stack.
  Tap("StageIcon3");
  ASSERT_TRUE(InTime([] { return IsShown("UI_StageReady"); }));
  Wait(0.5);
  Back();
  EXPECT_TRUE(SupportManager::instance->UI_STACK.empty());

  Client().Close();
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  Wait(4);
  EXPECT_EQ(ActiveScene(), "StageSelectTemp4");
  // The map comes back in its story mode, although the tale was open before the outage.
  EXPECT_EQ(Single().contentType, story);
}

TEST_F(SinglePlay, TheStageThatWasTappedLastStaysOpen) {
  Tap("TabClass");
  Wait(0.8);
  // The tale's data arrives after 3, when the player has already opened stage 203 of the story.
  // The late answer must neither replace that window nor change the content type.
  server.world.Misbehave({practice::Fault::Kind::late, "SM_BASIC_INFO_MEMORY", 3});
  Tap("StageIcon3");
  Tap("TabStory");
  Wait(0.8);
  Tap("StageIcon3");
  Wait(4);
  EXPECT_EQ(UI_StageReady::instance->stageID, 203);
  EXPECT_EQ(Single().contentType, story);
  // The server must recharge the game mode of the open stage.
  Ask<Receive_Game_Freeuse_Init>(Request_Game_Freeuse_Init(CM_GAME_FREEUSE_INIT));
  EXPECT_EQ(Entries().recharges, 1);
}

TEST_F(SinglePlay, TwoTapsOnBackLeadToTheTownOnce) {
  Tap("BackGroup/Btn_Back");
  // No time passes between the taps, so the second one comes while the way to the town is already
  // being taken. It must not leave another scene change pending.
  Tap("BackGroup/Btn_Back");
  ASSERT_NO_FATAL_FAILURE(AwaitTown());
  ASSERT_TRUE(InTime([] { return Hero() != nullptr; }));
  EXPECT_FALSE(Single().sceneChange);
  EXPECT_EQ(PlayedStage::type, E_StageEventType::NONE);
}

TEST_F(SinglePlay, AfterARefusedStartAnotherCanBeAskedFor) {
  // There is no Reload after this, so the client still believes that it has free plays and sends a
  // start which the server refuses.
  SpendEntries(story);
  ASSERT_NO_FATAL_FAILURE(StartFromTheMap());
  Wait(4);
  EXPECT_EQ(ActiveScene(), "StageSelectTemp4");

  Entries().freePlays = 1;
  TapWhenShown("StageIcon1");
  Wait(0.6);
  TapWhenShown("StartButton");
  EXPECT_TRUE(Reaches("Stage_201"));
}

TEST_F(SinglePlay, AStartWhoseAnswerIsLostCostsNothingAndLeavesTheWayBack) {
  const int plays = Entries().freePlays;
  // A dropped answer is followed by a reconnect in these tests, whereas a missing one is lost
  // while the connection stays.
  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_GAME_START_GROW"});
  ASSERT_NO_FATAL_FAILURE(StartFromTheMap());
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  bool isBack = false;
  // The callback shows that the client regards the reconnect as finished, even though the start
  // never got its answer.
  WhenReconnected([&isBack] { isBack = true; });
  ExpectToStayConnected();
  EXPECT_TRUE(isBack);
  EXPECT_EQ(Entries().freePlays, plays);
  Tap("BackGroup/Btn_Back");
  AwaitTown();
}

TEST_F(SinglePlay, WhoLosesTheAnswerToARechargeHearsThatItMayHaveBeenPaid) {
  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_GAME_FREEUSE_INIT"});
  AskOnce(Request_Game_Freeuse_Init(CM_GAME_FREEUSE_INIT), NoCallbacks());
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  // The client can't know whether the server has already charged for the recharge, so it tells the
  // player instead of staying silent.
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_Request_Unanswered"); }));
}

TEST_F(SinglePlay, WhoLeavesTheTownBeforeARechargeIsAnsweredHearsOfItOnTheMap) {
  Tap("BackGroup/Btn_Back");
  ASSERT_NO_FATAL_FAILURE(AwaitTown());
  ASSERT_TRUE(InTime([] { return Hero() != nullptr; }));
  // Recharging isn't possible there, and the error message is lost.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_ERROR"});
  // Neither a reply nor an error arrives, so the request is still open when the scene changes. The
  // hint must therefore survive the way to the map.
  AskOnce(Request_Game_Freeuse_Init(CM_GAME_FREEUSE_INIT), NoCallbacks());
  EnterContent(SingleDungeonType::STORY);
  ASSERT_TRUE(Reaches("StageSelectTemp4"));
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_Request_Unanswered"); }));
}

TEST_F(SinglePlay, ARunGoesOnLongAfterAReconnect) {
  AskForStage(101);
  ASSERT_TRUE(Reaches("Stage_101"));
  Client().Close();
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  ExpectToStayConnected();
}

TEST_F(SinglePlay, WhoSignsInAnewOutOfAStageIsNoLongerInOne) {
  AskForStage(101);
  ASSERT_TRUE(Reaches("Stage_101"));
  // Leaves the stage without finishing it. The played stage is static and outlives the scene, so
  // signing in has to reset it.
  EntryManager::GoToLogin();
  ASSERT_NO_FATAL_FAILURE(SignIn(Who::Veteran));
  EXPECT_EQ(PlayedStage::type, E_StageEventType::NONE);
}

TEST_F(SinglePlay, AStageOutlastsALostConnectionAndALostResultIsAskedForAgain) {
  AskForStage(101);
  ASSERT_TRUE(Reaches("Stage_101"));
  Client().Close();
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  Wait(4);
  ASSERT_EQ(ActiveScene(), "Stage_101");

  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_GAME_FINISH_GROW"});
  InGameManager::instance->GameFinish(StageResult::Success);
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  // The window needs the lost answer, so the client must send the finish again. The server can
  // repeat its answer, because the token is unchanged.
  EXPECT_TRUE(InTime([] { return IsShown("UI_InGameResultTypeA"); }));
}

TEST_F(SinglePlay, AStageThatIsAskedForBeforeMidnightCountsAfterIt) {
  // Holds the answer back until the day has changed, so the stage is asked for on one day and
  // finished on the next.
  server.world.Misbehave({practice::Fault::Kind::late, "SM_GAME_START_GROW", 3});
  ASSERT_NO_FATAL_FAILURE(StartFromTheMap());
  PassMidnight();
  ASSERT_TRUE(Reaches("Stage_201"));
  ASSERT_TRUE(InTime([] { return InGameManager::instance != nullptr; }));
  InGameManager::instance->GameFinish(StageResult::Success);
  EXPECT_TRUE(InTime([] { return IsShown("UI_InGameResultTypeA"); }));
}

TEST_F(SinglePlay, TheGuildsWarMakesHeadlinesOnTheMapAndInAStage) {
  const auto isTold = [] {
    CommonMethod::CreateEventOpenGuildWarNotice(10, "", "Ann");
    Frame(2);
    return IsShown("UI_PanelGuildWarNotice");
  };
  EXPECT_TRUE(isTold());
  // Gives the first headline time to go, so that the check in the stage sees a new one.
  Wait(6);
  AskForStage(101);
  ASSERT_TRUE(Reaches("Stage_101"));
  ASSERT_TRUE(InTime([] { return InGameManager::instance != nullptr; }));
  EXPECT_TRUE(isTold());
}

TEST_F(SinglePlay, WhoWaitsForAStageSeesItAndCanAskAgain) {
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_GAME_START_GROW"});
  AskForStage(101);
  Frame(10, 0.1);
  EXPECT_TRUE(IsShown("UI_PanelLoading"));
  // Together with the 10 frames above this makes 110 × 0.1 = 11, after which the client has given
  // up waiting. The next request must not be blocked by the lost one.
  Frame(100, 0.1);
  EXPECT_FALSE(IsShown("UI_PanelLoading"));
  AskForStage(101);
  EXPECT_TRUE(Reaches("Stage_101"));
}

} // namespace
