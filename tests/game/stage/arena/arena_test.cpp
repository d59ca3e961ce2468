/*
 * Plays the arena from the lobby to the result against the practice server. Tests change the
 * server's Standing(), enter, tap the widgets by their paths, and compare what is shown with what
 * the server then holds. Standing() is the server's side, while PVE_Data, UserInfo and
 * SingleDungeonData are the client's; a change to the former shows only after the client has asked
 * for it. The aliases of ArenaGame merely sort its tests into suites, whereas FighterFrame checks
 * one widget without any arena.
 */
#include "practice/single/arena.h"

#include "app/developer/look_check.h"
#include "combat/units/hit_data.h"
#include "core/pools/pool_manager.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/tap_target.h"
#include "features/party/ui_party_mmo.h"
#include "kit/class_ids.h"
#include "kit/look.h"
#include "kit/stage_game.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "practice/player/starting_kits.h"
#include "protocol/content/arena.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/pve_data.h"
#include "stage/arena/ui_pve.h"
#include "stage/arena/ui_pve_battle_char_info.h"
#include "stage/arena/ui_pve_battle_score.h"
#include "stage/arena/ui_pve_ready_rank_info.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/enter_content.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum PVE_Battle_State;

constexpr std::array classes{warrior, macho, archer, sorcerer};

// The veteran stands in the town, with 1,960 points in the second tier.
class ArenaGame : public StageGame {
 public:
  // Names TownGame's SetUp and so passes over StageGame's own, because these tests begin in the
  // town and walk into the arena.
  void SetUp() override { TownGame::SetUp(); }

  // Gives a reference to the server's record, so a test can prepare points, wins or rivals, and
  // later read what a fight has changed.
  practice::ArenaStanding& Standing() { return practice::StandingOf(*Client().player); }
  static void Enter() {
    EnterContent(SingleDungeonType::HEROCOMBAT);
    AwaitLobby();
  }
  // A failed ASSERT leaves only this function, not the test. Callers therefore wrap it, and the
  // helpers built on it, in ASSERT_NO_FATAL_FAILURE.
  static void AwaitLobby() {
    ASSERT_TRUE(Reaches("Level_Pve_01"));
    Frame(10);
  }
  static void Click(std::string_view path) {
    Tap(path);
    Frame(4);
  }
  static void Back() {
    Strike(Key::Escape);
    Frame(4);
  }
  static bool Says(std::string_view key) { return FindText(key).has_value(); }

  // Starts the fight from the screen before it, and waits until the count has ended.
  static void Fight() {
    Click("ChallengeReady/StartButton");
    ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Started); }));
  }
  static UI_PVE_BattleScore& Score() { return *UI_PVE_BattleScore::instance; }
  // Sets the HP of one whole side to 0. It tells only the score, which judges the battle by these
  // calls, so no blows are needed to end a fight.
  static void Fell(bool rivals) {
    for (const std::int32_t hero : classes) Score().SetHP_PVE(hero, rivals, 0, 100);
  }
  // Lets some time pass after the window appears, so that its texts are read once it has settled.
  static void AwaitResult() {
    ASSERT_TRUE(Shows("UI_InGameResultPVE"));
    Pass(4);
  }
  static void Leave() {
    Click("btn_EndStage");
    AwaitLobby();
  }
};

using ArenaLobby = ArenaGame;
using ArenaBattle = ArenaGame;
using ArenaTiers = ArenaGame;
using ArenaOnAuto = ArenaGame;
using ArenaEntries = ArenaGame;
using FighterFrame = WindowGame;

TEST(ArenaRanking, GoesByClampedPointsThenPowerWithTheOwnTeamAboveItsEquals) {
  std::vector<PVE_ChallengeReadyInfo> teams{{.team_name = "Far", .team_power = 20, .point = 5000},
                                            {.team_name = "Strong", .team_power = 30, .point = 1000},
                                            {.team_name = "Low", .team_power = 99, .point = 10},
                                            {.team_name = "Me", .team_power = 1, .point = 1000}};
  // The order goes from the last place to the first. Far is cut from 5000 to 1000 points and so
  // equals Strong and Me. Among equals Strong's power of 30 beats 20, and the own team stands
  // above both despite its power of 1. Low comes last, whatever its power.
  EXPECT_EQ(RankTeams(teams, 1000, "Me"), (std::vector<std::size_t>{2, 0, 1, 3}));
  // The cut is written back into the list, so the caller shows the clamped points as well.
  EXPECT_EQ(teams[0].point, 1000);
}

TEST_F(ArenaLobby, RanksTheTeamsAndFollowsADrag) {
  ASSERT_NO_FATAL_FAILURE(Enter());
  EXPECT_EQ(TextAt("RankInfo/Rank/Value"), "3");
  EXPECT_TRUE(IsShown("Plate_Freya/First"));
  EXPECT_FALSE(IsShown("Plate_Veteran/Fight"));
  EXPECT_TRUE(TextAt("RankInfo/Tier/Season").starts_with("Season ends "));
  ExpectGoodLooks();
  const auto panel = FindObject("RankInfo")->Get<UI_PVEReady_RankInfo>();
  panel->StartRefreshCoolTime(65);
  // The seconds aren't padded: 65 is one minute and five seconds, written "1:5".
  EXPECT_EQ(TextAt("RankInfo/Refresh/Disabled/Time"), "1:5");
  panel->StartRefreshCoolTime(0.5f);
  Pass(1);
  EXPECT_TRUE(IsShown("RankInfo/Refresh/Enabled"));

  const SceneObject& eye = Camera::Main()->Object();
  const Vec3 start = eye.Position();
  // Moves one finger by `step` in each of 20 frames. A step of -10 from 900 therefore ends at 700.
  // The frame after each event lets the view follow, and the final Ended frees the finger for the
  // next drag.
  const auto drag = [](float from, float step) {
    for (int frame = 0; frame < 20; ++frame) {
      PostInput(
          TouchEvent{0, frame == 0 ? TouchPhase::Began : TouchPhase::Moved, {from + step * frame, 500}});
      Frame();
    }
    PostInput(TouchEvent{0, TouchPhase::Ended, {from + step * 20, 500}});
    Frame();
  };
  drag(400, -5); // begins on a panel, so the view doesn't move
  drag(700, 5); // the view can't move further in this direction
  EXPECT_EQ(eye.Position(), start);
  drag(900, -10);
  const Vec3 moved = eye.Position() - start;
  EXPECT_GT(moved.x, 0.3f);
  // The view slides along a slanted line, rising 0.37 for each unit sideways, so the ratio is
  // checked and not the distance.
  EXPECT_NEAR(moved.y / moved.x, 0.37f, 0.01f);
}

TEST_F(ArenaLobby, RefreshesAtARisingPriceAndSurvivesRefusals) {
  ASSERT_NO_FATAL_FAILURE(Enter());
  const auto refresh = [] {
    Click("RankInfo/Refresh");
    Click("Frame/ConfirmButton");
  };
  const std::int64_t gold = UserInfo::instance().GetGold(), crystals = UserInfo::instance().GetCrystal();
  refresh();
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 1000);
  EXPECT_TRUE(IsShown("Plate_Gareth"));
  EXPECT_FALSE(IsShown("Plate_Cassia"));

  // Spends the refreshes on the server alone. The client still sends its request, which is refused
  // and must cost nothing.
  Standing().ranking.refreshes = 99;
  refresh();
  Standing().ranking.refreshes = 1;
  refresh();
  // All three requests arrived, but the crystals fell by 10 in total: the price of the third,
  // since the first was paid in gold.
  EXPECT_EQ(TimesReceived(CM_RIVAL_CHANGE), 3);
  EXPECT_EQ(UserInfo::instance().GetCrystal(), crystals - 10);

  // Without a network the request doesn't reach the server, so the count stays at three and the
  // lobby has to go on working.
  NetworkManager::instance().UseNetwork = false;
  refresh();
  NetworkManager::instance().UseNetwork = true;
  EXPECT_EQ(TimesReceived(CM_RIVAL_CHANGE), 3);
  EXPECT_FALSE(IsShown("Plate_Veteran"));
  // Now the client's own count says that none are left. It gives the notice at once and doesn't
  // ask for a confirmation, until midnight brings new ones.
  PVE_Data::curBattleResetCnt = 99;
  Click("RankInfo/Refresh");
  EXPECT_TRUE(Says("IDS_Battle_NoRefresh"));
  PassMidnight();
  Click("RankInfo/Refresh");
  EXPECT_TRUE(InTime([] { return IsShown("Frame/ConfirmButton"); })) << "a new day brings new ones";
}

TEST_F(ArenaLobby, ListsRewardsAndGivesTheDailyOneForFiveWins) {
  // Set before entering, because the lobby takes these numbers from the server. Five wins are
  // enough for the daily reward; 49 are not enough for the season's.
  Standing().daily.wins = 5;
  Standing().season.wins = 49;
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("RankInfo/Rewards");
  for (const auto& [tab, lines] : {std::pair{"Tab1", 5u}, {"Tab2", 5u}, {"Tab3", 4u}}) {
    Click(tab);
    auto items = FindObject("Reward_Popup")->Find("Frame/List/Grid")->Children();
    // Lines that aren't needed stay in the grid but inactive, so they are left out before
    // counting.
    std::erase_if(items, [](const auto& item) { return !item->Active(); });
    EXPECT_EQ(items.size(), lines);
    EXPECT_EQ(
        std::ranges::count_if(items, [](const auto& item) { return item->Find("img_Select")->Active(); }), 1);
  }
  Back();

  Click("Season/Claim");
  EXPECT_TRUE(Says("IDS_Battle_Tooltip3"));
  Click("Daily/Claim");
  // A single request for both taps: the season's button only explains itself, and the daily one
  // asks the server.
  EXPECT_EQ(TimesReceived(CM_GAME_REWARD_COMBAT), 1);
  EXPECT_TRUE(IsShown("Daily/Claim/Taken"));
  EXPECT_TRUE(IsShown("DirectItemSlot"));
  PassMidnight();
  EXPECT_TRUE(InTime([] { return !IsShown("Daily/Claim/Taken"); })) << "a new day has wins of its own";
}

TEST_F(ArenaLobby, OfKwRaisesAnOwnSwordsmanOnlyIfHeIsMuchWeakerThanUsual) {
  constexpr int leadersLevel = 51;
  server.world.edition = e_Server_Mode::KW;
  ASSERT_NO_FATAL_FAILURE(Enter());
  practice::Player& player = *Client().player;
  // The leader becomes an archer, so that the swordsman is an own hero who doesn't lead and may be
  // raised.
  player.leader = static_cast<std::uint32_t>(archer);
  player.Leader() = practice::OrdinaryHero(archer, leadersLevel);
  // At 47 against the leader's 51 he fights as he is. At 20 he is lifted to 51, in what the client
  // is told.
  for (const auto [own, expected] : {std::pair(47, 47), {20, leadersLevel}}) {
    practice::Hero& swordsman = player.HeroOf(static_cast<std::uint32_t>(warrior));
    swordsman = practice::OrdinaryHero(warrior, own);
    swordsman.placedPoints = {};
    // The client keeps the team it was last told of, so it has to ask again after each change on
    // the server.
    SendRequest(Request_Basic_Info_Combat(CM_BASIC_INFO_COMBAT));
    Frame(3);
    EXPECT_EQ(SingleDungeonData::instance().GetCharacterStatus(warrior)->Level, expected);
  }
}

TEST_F(ArenaEntries, OfANewDayLeaveTheChosenFighter) {
  SpendEntries(SingleDungeonType::HEROCOMBAT);
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("Plate_Cassia/Fight");
  // Chosen after the window has opened, so the renewal at midnight finds a choice it could
  // overwrite.
  PVE_Data::control_char_type = archer;
  PassMidnight();
  EXPECT_TRUE(InTime([] { return TextAt("StartButton/Label") == "Start (5/5)"; }));
  EXPECT_EQ(PVE_Data::control_char_type, archer);
}

TEST_F(ArenaEntries, AreRechargedWithEitherRubyWithoutStartingTheBattle) {
  practice::Hero& leader = Client().player->Leader();
  practice::EntriesOf(*Client().player, SingleDungeonType::HEROCOMBAT).freePlays = 0;
  ASSERT_NO_FATAL_FAILURE(Enter());
  UserInfo& user = UserInfo::instance();
  // Free entries and tickets are both at 0, which leaves a recharge with rubies as the only way
  // in.
  KeepTickets(CommonMethod::GetItemId_SingleTicket(SingleDungeonType::HEROCOMBAT), 0);
  // The first round pays 20 of one currency. The second has none of it left and pays 10 of the
  // other.
  for (const auto [currency, price] : {std::pair{WealthType::Crystal, 20}, {WealthType::Cash, 10}}) {
    const std::int64_t before = user.GetGoods(currency);
    Click("Plate_Cassia/Fight");
    EXPECT_EQ(TextAt("StartButton/LabelTicketCount"), std::to_string(price));
    ExpectGoodLooks("ChallengeReady");
    Click("ChallengeReady/StartButton");
    Click("Frame/ConfirmButton");
    EXPECT_EQ(user.GetGoods(currency), before - price);
    EXPECT_EQ(TextAt("StartButton/Label"), "Start (5/5)");
    // Builds a payment that can't be made and gives it to the button directly, so the text for an
    // empty purse is checked without emptying it.
    EntryPayment unpaid(*EntryPayment::RulesOf(SingleDungeonType::HEROCOMBAT));
    unpaid.type = EnterTicketType::Dont;
    FindShown("ChallengeReady/StartButton")->Get<EntryButton>()->Show(unpaid);
    EXPECT_EQ(TextAt("StartButton/Label"), "Not enough funds");
    Back();

    // Prepares the second round: no entries again, and no crystals on either side. If only the
    // client's were taken, the server would still hold some to pay with.
    user.SetDungeonPlayCount(SingleDungeonType::HEROCOMBAT, 0, 1);
    user.SetGoods(WealthType::Crystal, 0);
    leader.purse.Spend(WealthType::Crystal, leader.purse.Amount(WealthType::Crystal));
  }
  // Confirming the price only buys entries. The fight must wait for another tap on the button.
  EXPECT_EQ(TimesReceived(CM_GAME_START_COMBAT), 0);
}

TEST_F(ArenaEntries, AreSoldToNobodyWithoutAWarriorWhereOnlyWarriorsFight) {
  GameOption::instance->servermode = e_Server_Mode::KW;
  ASSERT_NO_FATAL_FAILURE(Enter());
  PVE_Data::control_char_type = archer;
  Click("Plate_Cassia/Fight");
  // The saved archer can't fight here, so the choice falls back to the warrior.
  EXPECT_EQ(PVE_Data::control_char_type, warrior);
  for (const char* hidden :
       {"btn_select_play_char", "btn_set_change_pos", "Team_Info_1/Team_Characters/Character_info_2",
        "Team_Info_2/Team_Characters/Character_info_2"})
    EXPECT_FALSE(IsShown(hidden)) << hidden << ": each team has one fighter";
  auto& heroes = SingleDungeonData::instance().listMyStatusData;
  // Empties the client's list of own heroes to stand for a player without a warrior, and puts it
  // back below so that the same button can start the fight.
  const auto team = std::exchange(heroes, {});
  Click("ChallengeReady/StartButton");
  EXPECT_TRUE(Says("IDS_Battle_WarriorsOnly"));
  heroes = team;
  ASSERT_NO_FATAL_FAILURE(Fight());
  EXPECT_EQ(Fighter().unitId, warrior);
}

TEST_F(FighterFrame, FollowsAMemberOfAParty) {
  const auto object = Template(R"(<template name="Party">
      <include template="Prefabs/OutGame/PVE/Fighter" at="Member">
        <object at="Loading"/> <object at="Host"/>
        <UI_PVE_BattleCharInfo obj_loading="Member/Loading" icon_host="Member/Host"/>
      </include> </template>)")
                          ->Copy();
  const auto frame = object->GetBelow<UI_PVE_BattleCharInfo>();
  const auto looks = [] {
    std::string seen = TextAt("Member/Name") + " " + TextAt("Member/Level");
    for (const std::string mark : {"Loading", "Host", "Fallen"}) {
      if (IsShown("Member/" + mark)) seen += " " + mark;
    }
    return seen;
  };
  frame->InitCharInfo({.charType = archer, .level = 7, .nickName = "Ann", .host = true, .offline = true});
  // A member who is offline shows the loading mark, just as one who is still loading.
  EXPECT_EQ(looks(), "Ann 7 Loading Host");
  frame->SetHp(0, 100);
  frame->UpdateCharInfo({.charType = macho, .level = 8, .nickName = "Ann"});
  // An update without `host` and `offline` takes both marks away but leaves the member fallen,
  // since it says nothing about HP.
  EXPECT_EQ(looks(), "Ann 8 Fallen");
  frame->SetLoading(true);
  frame->InitCharInfo(warrior, 9, "Bob", true);
  // A new fighter in the frame starts with a full bar and isn't fallen. The loading mark set just
  // before stays, as this form of the call doesn't speak of it.
  EXPECT_EQ(looks(), "Bob 9 Loading Host");
  EXPECT_EQ(object->GetBelow<ProgressBar>()->Value(), 1);
  // 1 is no class, so the whole call is ignored and Bob stays in the frame.
  frame->InitCharInfo({.charType = 1, .nickName = "Of no class"});
  EXPECT_EQ(looks(), "Bob 9 Loading Host");
}

TEST_F(ArenaBattle, IsWonAsArrangedAndTheLastWinBringsNewRivals) {
  ASSERT_NO_FATAL_FAILURE(Enter());
  // With all rivals beaten the server refuses the start. Opening rivals[1] again lets the same
  // button work, and the win over that last one completes the list.
  for (practice::Rival& rival : Standing().ranking.rivals) rival.isBeaten = true;
  PVE_Data::player_start_position = {macho, 0, archer}; // saved before the player had a warrior
  Click("Plate_Cassia/Fight");
  // The empty middle place is filled with the warrior, while the two saved heroes keep theirs.
  EXPECT_EQ(PVE_Data::player_start_position[1], warrior);
  Click("ChallengeReady/StartButton"); // refused
  Standing().ranking.rivals[1].isBeaten = false;
  // The first three taps choose the hero in place 3, the archer, as the one to play. The others
  // swap places 1 and 3, so macho, warrior, archer becomes archer, warrior, macho, and the archer
  // starts at the first point.
  for (const auto* path :
       {"btn_select_play_char", "Team_Info_1/Team_Characters/Character_info_3", "btn_select_play_char",
        "btn_set_change_pos", "Team_Info_1/Team_Characters/Character_info_1",
        "Team_Info_1/Team_Characters/Character_info_3"})
    Click(path);
  ASSERT_NO_FATAL_FAILURE(Fight());
  EXPECT_EQ(Fighter().unitId, archer);
  EXPECT_NEAR(StageHero()->Position().x, FindObject("PlayerPoint_0")->Position().x, 0.5f);
  for (const auto& [key, hero] : TeamStatuses::instance().dicStatus)
    EXPECT_FLOAT_EQ(hero->leaderStatus.GetAttackDamage_AddRate(), 0.05f) << "the swordsman leads " << key;

  // The third kill names a victim already counted. The archer ends with 2KILL, and macho stays at
  // 0KILL.
  for (const auto [killer, victim] : {std::pair{archer, warrior}, {archer, macho}, {macho, warrior}}) {
    auto& kill = PostInGameEvent<PlayerKillerInfo>(InGameEvent::PlayerKiller);
    kill.killer_id = killer;
    kill.die_id = victim;
  }
  // The same rival falls twice, the second time below zero. He may be counted once only, so 4
  // becomes 3.
  Score().SetHP_PVE(warrior, true, 0, 100);
  Score().SetHP_PVE(warrior, true, -5, 100);
  EXPECT_EQ(TextAt("Score/RivalCount"), "3");
  EXPECT_TRUE(IsShown("Rivals/Fighter1/Fallen"));
  Fell(true);
  ASSERT_NO_FATAL_FAILURE(AwaitResult());
  EXPECT_TRUE(IsShown("Title/Win"));
  EXPECT_EQ(TextAt("Hero3/lb_kill"), "2KILL");
  EXPECT_EQ(TextAt("Hero2/lb_kill"), "0KILL");
  // A win adds 40 to the 1,960 points.
  EXPECT_EQ(Standing().points, 2000);

  ASSERT_NO_FATAL_FAILURE(Leave());
  EXPECT_TRUE(Says("IDS_Battle_AllVictiory"));
  EXPECT_FALSE(IsShown("Plate_Veteran"));
  Back(); // the back key does the same as the popup's button
  EXPECT_TRUE(IsShown("Plate_Gareth/Fight"));
}

TEST_F(ArenaBattle, IsLostDrawnOrGivenUp) {
  // The points run on from one fight to the next. A defeat costs 20, the two draws cost nothing,
  // and giving up costs 20 again: 1940, 1940, 1940, 1920. Both sides falling within one call, or
  // time running out, makes a draw.
  const std::tuple<void (*)(), std::string_view, std::int64_t> endings[] = {
      {[] { Fell(false); }, "Title/Lose", 1940},
      {[] { Fell(false), Fell(true); }, "Title/Draw", 1940},
      {[] { Score().StartBattleTime(0.2f); }, "Title/Draw", 1940},
      {[] { PostInGameEvent(InGameEvent::ClickedButtonGiveUp); }, "Title/Lose", 1920}};
  ASSERT_NO_FATAL_FAILURE(Enter());
  for (const auto& [end, title, points] : endings) {
    Click("Plate_Cassia/Fight");
    ASSERT_NO_FATAL_FAILURE(Fight());
    end();
    ASSERT_NO_FATAL_FAILURE(AwaitResult());
    EXPECT_TRUE(IsShown(title)) << title;
    EXPECT_EQ(Standing().points, points);
    ASSERT_NO_FATAL_FAILURE(Leave());
  }
}

TEST_F(ArenaBattle, TheResultOnlyListsHeroesWhoMayFight) {
  GameOption::instance->servermode = e_Server_Mode::KW;
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("Plate_Cassia/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  Fell(true);
  ASSERT_NO_FATAL_FAILURE(AwaitResult());
  EXPECT_TRUE(IsShown("Heroes/Cards/Hero1"));
  EXPECT_FALSE(IsShown("Heroes/Cards/Hero2"));
  // A single card must move to the centre and not stay in the first of several places.
  EXPECT_NEAR(FindShown("Heroes/Cards/Hero1")->LocalPosition().x, 0, 1) << "in the middle";
}

TEST_F(ArenaBattle, WhoIsCutOffAfterAWinStillReadsItsResult) {
  // The server leaves out its answer to the end of the fight, so the client is left waiting until
  // it shows the window for a lost connection.
  server.world.Misbehave({practice::Fault::Kind::silent, "SM_GAME_FINISH_COMBAT"});
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("Plate_Cassia/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  Fell(true);
  ASSERT_TRUE(Shows("UI_PopupExit/Frame/Left", 60));
  Choose("UI_PopupExit/Frame/Left");
  ASSERT_NO_FATAL_FAILURE(AwaitResult());
  EXPECT_TRUE(IsShown("Title/Win"));
}

TEST_F(ArenaOnAuto, IsWonWithoutTheOwnHeroAndLostToWhoIsStronger) {
  const auto fightOut = [](std::string_view title) {
    ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish); }, 120));
    ASSERT_NO_FATAL_FAILURE(AwaitResult());
    EXPECT_TRUE(IsShown(title)) << title;
  };
  // Replaces the rivals' heroes on the server by ordinary ones of the same class at one level. It
  // has to run before the fight is opened, when the client learns whom it meets.
  const auto meet = [this](int level) {
    for (practice::Rival& rival : Standing().ranking.rivals) {
      for (practice::Hero& hero : rival.heroes) hero = practice::OrdinaryHero(hero.heroClass, level);
    }
  };
  ASSERT_NO_FATAL_FAILURE(Enter());
  meet(30);
  Click("Plate_Cassia/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  // Leaves the played hero a single HP so that he soon falls. The win must then come from the rest
  // of the team.
  Fighter().hp = 1;
  ASSERT_NO_FATAL_FAILURE(fightOut("Title/Win"));
  EXPECT_GE(Score().GetPlayerDieCount(), 1);
  ASSERT_NO_FATAL_FAILURE(Leave());

  meet(60);
  // Cassia has been beaten by now, so another rival is taken.
  Click("Plate_Dagny/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  fightOut("Title/Lose");
}

TEST_F(ArenaOnAuto, HeroesWhomANewcomerHasntPlayedComeAtHisLevel) {
  practice::Player& player = *Client().player;
  for (practice::Hero& hero : player.heroes) hero = practice::NewHero(hero.heroClass);
  // Comes after the loop, which has made the leader new as well. Only he has a level of his own
  // then, and all four places must show his 10.
  player.Leader() = practice::OrdinaryHero(warrior, 10);
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("Plate_Cassia/Fight");
  for (const int slot : {1, 2, 3, 4})
    EXPECT_EQ(TextAt(fmt::format("Team_Info_1/Team_Characters/Character_info_{}/Group_Level/lb_lv", slot)),
              "10");
  ASSERT_NO_FATAL_FAILURE(Fight());
  ASSERT_TRUE(PlayUntil([] { return Is(InGameManager::InGameStatus::Finish); }, 120)) << "blows must hurt";
}

TEST_F(ArenaTiers, RiseByAChallengeAndFallByALoss) {
  // The win takes the points past 2000 and into the third tier, which is what the window then
  // announces.
  Standing().points = 2000;
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("RankInfo/Challenge");
  Click("Plate_Gareth/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  Fell(true);
  ASSERT_NO_FATAL_FAILURE(AwaitResult());
  EXPECT_TRUE(IsShown("Info/Up"));
  EXPECT_EQ(TextAt("Info/Top/Name"), Text("IDS_Tier_3"));
  ExpectGoodLooks();
  Click("Info/Close");
  EXPECT_FALSE(Standing().hasChangedTier) << "claimed";
  EXPECT_TRUE(IsShown("DirectItemSlot"));

  // Puts the points back to 2000, so that one defeat, which costs 20, drops the team below the
  // third tier again. The way out and back makes the lobby take the changed number.
  Standing().points = 2000;
  GoBack();
  PostInGameEvent(InGameEvent::ClickedButtonExit);
  ASSERT_NO_FATAL_FAILURE(AwaitLobby());
  Click("Plate_Kael/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  Fell(false);
  ASSERT_NO_FATAL_FAILURE(AwaitResult());
  EXPECT_TRUE(IsShown("Info/Down"));
  EXPECT_EQ(TextAt("Info/Bottom/Name"), Text("IDS_Tier_2"));
}

TEST_F(ArenaTiers, ALookAtTheChallengeKeepsTheRankingRivalsWhoFightHarderInTheEnd) {
  Standing().points = 2000;
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("RankInfo/Challenge");
  // Merely looking at the challenge must not swap the rivals: the fight that follows is against
  // the four of the ranking.
  Click("BackGroup/Btn_Back");
  Click("Plate_Cassia/Fight");
  ASSERT_NO_FATAL_FAILURE(Fight());
  EXPECT_EQ(TextAt("Score/RivalCount"), "4");
  EXPECT_EQ(Score().CheckEndBattle(), PLAY);

  for (const auto [left, factor, percent] : {std::tuple{250, 0.4f, "40%"}, {40, 1.5f, "150%"}}) {
    // A fight lasts 300, so 250 left means 50 played and 40 left means 260. Damage is weakened to
    // 0.4 early on and raised to 1.5 near the end, and the score shows it in percent.
    Run().SetPlayTime(static_cast<float>(300 - left));
    Frame(3);
    EXPECT_EQ(Run().GetDamageMulitflier(), factor);
    EXPECT_TRUE(TextAt("Score/Damage").find(percent) != std::string::npos);
  }
}

TEST_F(ArenaTiers, OneEditionFightsWarriorAgainstWarrior) {
  ASSERT_NO_FATAL_FAILURE(Enter());
  Click("Plate_Cassia/Fight");
  const auto edition = std::exchange(GameOption::instance->servermode, e_Server_Mode::KW);
  // Not wrapped in an ASSERT, so the edition is put back on the next line even if the start fails.
  Fight();
  GameOption::instance->servermode = edition;
  EXPECT_EQ(TextAt("Score/OwnCount"), "1");
  Score().SetHP_PVE(macho, true, 0, 100);
  // The macho takes no part in this edition, so his fall must not end the battle.
  EXPECT_EQ(Score().CheckEndBattle(), PLAY);
  // Poison ends what a blow has begun.
  const auto rival = CharacterManager::dic_enemyCharacters.begin()->second->Get<PlayerUnitController2>();
  // The blow comes first so that the rival has someone who struck him. It must leave him alive,
  // because the poison below takes exactly the HP that remain.
  rival->Hit(Hit_Data(OfStageHero<UnitData>(), StageHero(), 0, false));
  ASSERT_GT(rival->unitData->hp, 0);
  rival->DotDamage(0, rival->unitData->hp, E_PoolObjectType::UI_DAMAGE, {});
  EXPECT_EQ(Score().CheckEndBattle(), WIN);
  ASSERT_NO_FATAL_FAILURE(AwaitResult());
  // The poison itself names no hero, yet the kill goes to the one whose blow came before it.
  EXPECT_EQ(TextAt("Hero1/lb_kill"), "1KILL");
}

} // namespace
