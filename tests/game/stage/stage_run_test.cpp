/*
 * Plays story stage 101 against a practice server, from the start of a run to its result or its
 * loss. The fixture starts the stage, and the tests then steer it with Win, Die, the play time,
 * posted events and tapped buttons, while Frame, Pass and PlayUntil let time go by. The suite
 * names are aliases of one fixture, so all of them share this start. The mishap tests make the
 * server withhold, delay or cut off an answer. They compare requests, balances and experience
 * afterwards, because a repeated request must not be paid twice.
 */
#include "kit/stage_game.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "practice/player/starting_kits.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/entry_payment.h"
#include "stage/run/stage_manager.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum InGameManager::InGameStatus;

constexpr std::string_view result = "UI_InGameResultTypeA", failExit = "UI_InGamelStageFail/Frame/ExitButton";
constexpr std::string_view reconnect = "UI_PopupExit(Clone)/Frame/Left";
constexpr std::string_view payRevival = "UI_Popup_TowButton_Cost/Frame/ConfirmButton";

class StageRun : public StageGame {
 protected:
  void SetUp() override {
    // A fatal failure inside a helper returns from that helper only. The macro ends SetUp as well,
    // so that no test goes on without a running stage.
    ASSERT_NO_FATAL_FAILURE(StageGame::SetUp());
    ASSERT_NO_FATAL_FAILURE(Start(101));
    CharacterManager::instance->SetMainCharacterControll(false);
  }

  // The star objects count from 0. For two stars Star1 must be lit and Star2 must not.
  static bool HasStars(int stars) {
    return IsShown(fmt::format("Score/Star{}/Star", stars - 1)) &&
           !IsShown(fmt::format("Score/Star{}/Star", stars));
  }
  static void LeaveByFailBanner() {
    Choose(failExit);
    EXPECT_TRUE(Reaches("StageSelectTemp4"));
  }
};

using StageCourse = StageRun;
using StageDeaths = StageRun;
using StageMishaps = StageRun;

TEST_F(StageCourse, StarsFallWithTheClockAndTheResultPays) {
  EXPECT_EQ(TextAt("LabelStageName"), Main::Stage().themeTitle() + " 1-1");
  // The clock drops fractions, and a star is lost at the next full second: 150.5 still reads 2:30
  // with three stars, 151 has two.
  const std::tuple<float, int, std::string> moments[] = {
      {150.5f, 3, "2:30"}, {151, 2, "2:31"}, {181, 1, "3:01"}};
  for (const auto& [seconds, stars, clock] : moments) {
    Run().SetPlayTime(seconds);
    Frame(3);
    EXPECT_TRUE(HasStars(stars)) << seconds;
    EXPECT_EQ(TextAt("LabelTime"), clock);
  }

  const std::int64_t gold = UserInfo::instance().GetGold();
  Win();
  // These waits add up. The banner may come between 2.8 and 3.4 seconds after the win, and the
  // result between 1.3 and 1.7 seconds after the banner was seen.
  EXPECT_FALSE(Shows("UI_InGameStageSuccess", 2.8));
  EXPECT_TRUE(Shows("UI_InGameStageSuccess", 0.6));
  EXPECT_FALSE(Shows(result, 1.3));
  EXPECT_TRUE(Shows(result, 0.4));
  // The clock was left at 181 seconds above, which is worth one star.
  EXPECT_EQ(Single().clearStageInfo->ClearGrade, 1);
  EXPECT_EQ(Single().nextStageId, 102);
  EXPECT_GT(UserInfo::instance().GetGold(), gold);
}

TEST_F(StageCourse, TwoTapsAskForOneRunAndNextLeadsOn) {
  for (const auto& [button, stage] :
       {std::pair{InGameEvent::ClickedButtonRepeat, 101}, {InGameEvent::ClickedButtonNext, 102}}) {
    Win();
    ASSERT_TRUE(Shows(result));
    // This handle turns false once the old run's manager is gone. Without it the wait below could
    // be met by the run that has just ended.
    const auto run = InGameManager::instance;
    const int starts = TimesReceived(CM_GAME_START_GROW);
    // The four taps come one frame apart, yet the server may count one start request more than
    // before.
    for (int tap = 0; tap < 4; ++tap, Frame()) PostInGameEvent(button);
    ASSERT_TRUE(PlayUntil([run] { return !run && Is(Started); }));
    EXPECT_EQ(Main::stageId, stage);
    EXPECT_EQ(TimesReceived(CM_GAME_START_GROW), starts + 1);
  }
}

TEST_F(StageCourse, BackInTownItsPadWorksAgain) {
  Client().player->whereabouts->region = 2001; // as if the story had been opened in a field
  Win();
  ASSERT_TRUE(Shows(result));
  PostInGameEvent(InGameEvent::ClickedButtonLobby);
  ASSERT_TRUE(PlayUntil([] { return Hero() && IsShown("lbl_ItemCount"); }));
  // The expected count comes from the server's bag, so an outdated number on the client's quick
  // slot would show up here.
  EXPECT_EQ(TextAt("lbl_ItemCount"), std::to_string(Leader().bag.Count(Leader().bag.quickSlots[0])));
}

TEST_F(StageCourse, AWoundedHeroRecovers) {
  UnitData& hero = Fighter();
  // Keeps the lowered value, so that the first change of health can be checked as exactly one step
  // of regeneration, cut to a whole number.
  const int wounded = hero.hp = hero.maxHp / 2;
  ASSERT_TRUE(PlayUntil([&] { return hero.hp != wounded; }, 6));
  EXPECT_EQ(hero.hp, wounded + static_cast<int>(hero.statusData->GetHP_RegenValue()));
}

TEST_F(StageCourse, APartnerOfAnyLevelStandsTheLeadersFights) {
  practice::Player& player = *Client().player;
  for (practice::Hero& hero : player.heroes) {
    // The leader is told apart by address, so a hero is left out by who he is and not by his class
    // or level.
    if (&hero != &player.Leader()) hero = practice::OrdinaryHero(hero.heroClass, 1);
  }
  // SetUp has already begun a run with the former heroes, so the stage is started again. The
  // partner must then have over twice the leader's health, although his own level is 1.
  ASSERT_NO_FATAL_FAILURE(Start(101));
  EXPECT_GT(CharacterManager::instance->GetSwapCharacter()->Get<UnitData>()->maxHp, 2 * Fighter().maxHp);
}

TEST_F(StageCourse, PauseHoldsTheClockAndGivingUpEndsTheRun) {
  Choose("PauseButton");
  const float seconds = Run().GetPlayTime();
  Frame(10);
  EXPECT_EQ(Run().GetPlayTime(), seconds);
  EXPECT_FALSE(IsShown("UI_InGameUserInfo"));
  Back();
  Frame(3);
  EXPECT_GT(Run().GetPlayTime(), seconds);
  EXPECT_TRUE(IsShown("UI_InGameUserInfo"));

  StageManager::instance->activate_cutscene = true; // as during the cut-in of a skill
  Choose("PauseButton");
  Choose("ButtonContinue");
  // The cut-in flag is still set at this point. It must not keep time stopped or the display
  // hidden after the pause.
  EXPECT_EQ(Time().scale, 1);
  EXPECT_TRUE(IsShown("UI_InGameUserInfo"));
  Choose("PauseButton");
  Choose("ButtonGiveUp");
  ASSERT_TRUE(Shows(failExit));
  // Giving up counts as a draw, whereas a death that is not paid for counts as a failure. Both
  // leave by the same banner.
  EXPECT_EQ(Run().GetStageResult(), StageResult::Draw);
  LeaveByFailBanner();
  EXPECT_EQ(TimesReceived(CM_GAME_FINISH_GROW), 1);
}

TEST_F(StageDeaths, EachRevivalCostsWhatItsOfferSays) {
  // The price rises within a run: the first revival costs 5 crystals and the second 10.
  for (const int price : {5, 10}) {
    const std::int64_t crystals = UserInfo::instance().GetCrystal();
    Die();
    ASSERT_TRUE(Shows(payRevival));
    const float seconds = Run().GetPlayTime();
    Pass(2);
    EXPECT_EQ(Run().GetPlayTime(), seconds); // the clock waits for the player's answer
    Choose(payRevival);
    ASSERT_TRUE(PlayUntil([] { return Fighter().hp == Fighter().maxHp && IsShown("UI_InGameUserInfo"); }));
    EXPECT_EQ(UserInfo::instance().GetCrystal(), crystals - price);
    Pass(2);
    EXPECT_GT(Run().GetPlayTime(), seconds);
  }
  EXPECT_EQ(Run().revival_count, 2);
  EXPECT_FALSE(Is(Finish));
}

TEST_F(StageDeaths, TimeGoesOnWhenTheHeroIsRevivedAndThePauseIsOver) {
  for (const bool continuesFirst : {false, true}) {
    Die();
    ASSERT_TRUE(Shows(payRevival));
    Pass(0.6);
    // The events are posted without a frame between them, so the pause arrives while the revival
    // is still unanswered.
    PostInGameEvent(InGameEvent::ClickedButtonRevival);
    PostInGameEvent(InGameEvent::ClickedButtonPause); // by the back key
    if (continuesFirst) PostInGameEvent(InGameEvent::ClickedButtonContinue);
    Frame();
    // Makes sure that the answer is still outstanding. Otherwise the next check would not cover
    // the time between request and revival.
    ASSERT_EQ(Fighter().hp, 0);
    EXPECT_EQ(Time().scale, 0);
    ASSERT_TRUE(PlayUntil([] { return Fighter().hp > 0; }));
    // Two things hold time here, the death and the pause. If the pause was closed first, the
    // revival sets the scale to 1, else it stays 0 until the player continues.
    EXPECT_EQ(Time().scale, continuesFirst ? 1 : 0);
    if (!continuesFirst) Choose("ButtonContinue");
    EXPECT_EQ(Time().scale, 1);
  }
}

TEST_F(StageDeaths, ARefusedRevivalFinishesOnceThoughTheClockRunsOut) {
  Run().mode_type = eStageModeType::SealStone;
  Die();
  Choose("UI_Popup_TowButton_Cost/Frame/CancelButton");
  // The refusal ends the run, and the exceeded limit is a second reason to end it. Together they
  // may send one finish request.
  Run().SetPlayTime(Run().GetLimitTime() + 1);
  LeaveByFailBanner();
  EXPECT_EQ(TimesReceived(CM_GAME_FINISH_GROW), 1);
  EXPECT_FALSE(Single().clearStageInfo);
}

TEST_F(StageDeaths, WhoCannotPayFails) {
  // One crystal less than the first revival costs, so a notice with a single button takes the
  // place of the offer.
  UserInfo::instance().SetCrystal(4);
  Die();
  ASSERT_TRUE(Shows("UI_TitlePopup_OneButton"));
  Back(); // must not end the run
  Choose("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  ASSERT_TRUE(Shows(failExit));
  EXPECT_EQ(Run().GetStageResult(), StageResult::Fail);
  LeaveByFailBanner();
}

TEST_F(StageMishaps, ARefusedFinishOffersTheExit) {
  // The token no longer matches the one from the start of this run, so the server refuses the
  // finish and even a won run leaves by the fail banner.
  ++Single().dungeonStartToken;
  Win();
  LeaveByFailBanner();
}

TEST_F(StageMishaps, AConnectionLostWithTheFinishStillShowsTheResult) {
  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_GAME_FINISH_GROW"});
  const std::uint64_t exp = Leader().totalExp;
  Win();
  Choose(reconnect);
  EXPECT_TRUE(Shows(result));
  EXPECT_FALSE(IsShown(failExit));
  // The stage is worth 2500 plus a bonus. A second payment would bring the gain to 5000 or more,
  // which the next check rules out.
  EXPECT_GE(Leader().totalExp, exp + 2500);
  EXPECT_LT(Leader().totalExp, exp + 2 * 2500); // only paid once, with the bonus of his equipment
}

TEST_F(StageMishaps, AServerThatFallsSilentAfterAWinStillShowsTheResult) {
  server.world.Misbehave({practice::Fault::Kind::silent, "SM_GAME_FINISH_GROW"});
  Win();
  // The client needs time to notice the silence, hence the long wait.
  ASSERT_TRUE(Shows(reconnect, 60));
  Choose(reconnect);
  EXPECT_TRUE(Shows(result));
}

TEST_F(StageMishaps, AnUnansweredFinishIsSentAgain) {
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_GAME_FINISH_GROW"});
  Win();
  EXPECT_TRUE(Shows(result, 20));
  // The first request got no answer, so the second one brings the result.
  EXPECT_EQ(TimesReceived(CM_GAME_FINISH_GROW), 2);
}

TEST_F(StageMishaps, ALostConnectionLeavesThePauseAndTheOfferOfARevival) {
  Choose("PauseButton");
  Client().Close();
  Choose(reconnect);
  // Reconnecting must not lift the pause. Time stays at 0 until the player continues.
  EXPECT_EQ(Time().scale, 0);
  Choose("ButtonContinue");
  EXPECT_EQ(Time().scale, 1);

  Die();
  ASSERT_TRUE(Shows(payRevival));
  Client().Close();
  Choose(reconnect);
  Pass(2);
  Choose(payRevival);
  EXPECT_TRUE(PlayUntil([] { return Fighter().hp == Fighter().maxHp; }));
}

TEST_F(StageMishaps, ARevivalLostWithTheConnectionIsPaidOnce) {
  const std::int64_t crystals = UserInfo::instance().GetCrystal();
  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_DUNGEON_RESURRECTION"});
  Die();
  // This payment reaches the server, but the connection drops with its answer, so the client does
  // not yet know that the hero was revived.
  Choose(payRevival);
  Choose(reconnect);
  Choose(payRevival); // the balance shows that it is paid already
  ASSERT_TRUE(PlayUntil([] { return Fighter().hp == Fighter().maxHp; }));
  EXPECT_EQ(UserInfo::instance().GetCrystal(), crystals - 5);
  EXPECT_EQ(Run().revival_count, 1);
}

TEST_F(StageMishaps, AnUnansweredRevivalIsPaidOnce) {
  const std::int64_t crystals = UserInfo::instance().GetCrystal();
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_DUNGEON_RESURRECTION"});
  Die();
  Choose(payRevival);
  Pass(10);
  Choose(payRevival); // the answer may still come, so no second request is sent
  Pass(30);
  // By now 40 seconds have passed since the first tap. This tap revives the hero, and still one
  // price of 5 is gone.
  Choose(payRevival);
  ASSERT_TRUE(PlayUntil([] { return Fighter().hp == Fighter().maxHp; }));
  EXPECT_EQ(UserInfo::instance().GetCrystal(), crystals - 5);
  EXPECT_EQ(Run().revival_count, 1);
}

TEST_F(StageMishaps, ALateAnswerTakesTheExitBackAndShowsTheResult) {
  server.world.Misbehave({practice::Fault::Kind::late, "SM_GAME_FINISH_GROW", 11});
  Win();
  // The answer is held back long enough for the client to offer the exit first. The result then
  // has to replace that banner.
  EXPECT_TRUE(Shows(failExit));
  EXPECT_EQ(TextAt("Frame/Headline"), Text("IDS_Result_NoAnswer"));
  EXPECT_TRUE(Shows(result));
  EXPECT_FALSE(IsShown(failExit));
}

} // namespace
