/*
 * Lets a hero hunt, gather and dig by AUTO against the practice server, and checks both the
 * client's state and what happens to the monsters and the bag. The tests press the button or call
 * the hero directly, then let game time run until something happens. Within and InTime also serve
 * the other way: when false is expected, the whole span must pass without the event. Each press
 * goes one step on from the present mode, so the number of presses before a check matters.
 * AutoHunting tests single rules, while FirstFights and LongHunt run for each of four classes.
 */
#include "world/hunting/world_map_pc_auto_hunting.h"

#include <cstdlib>

#include "engine/host/input.h"
#include "features/quest/guide_ways.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/monster_game.h"
#include "kit/window_game.h"
#include "player/social/guild_data.h"
#include "practice/field/gadgets.h"
#include "practice/world/debug_commands.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/questions.h"
#include "world/hunting/ui_auto_hunting.h"
#include "world/travel/point_info.h"

namespace {

using enum E_AutoHuntingMode;

// One press is one step of the round. The wait lets the client deal with the tap before a test
// reads the mode.
void PressAuto() {
  HeadlessGame::Tap("UI_InGameAction/Auto");
  HeadlessGame::Wait(0.3);
}

class AutoHunting : public MonsterGame {
 protected:
  static bool BannerShows() { return UI_AutoHunting::instance->Object().Find("Frame/Border")->Shown(); }
  // Measured from {100, 0, 100}, the point that AUTO is expected to keep to in these tests.
  static float DistanceFromMiddle() { return glm::distance(Hero()->Object().Position(), Vec3(100, 0, 100)); }
};

TEST_F(AutoHunting, TheButtonGoesRoundAndTheStickEndsIt) {
  // Two full rounds and one step more, so that AUTO is on when the stick is tried below.
  for (const E_AutoHuntingMode mode :
       {NORMAL, USE_SKILL, GATHER, NONE, NORMAL, USE_SKILL, GATHER, NONE, NORMAL}) {
    PressAuto();
    EXPECT_EQ(Hero()->hunting->huntingMode, mode);
    EXPECT_EQ(Hero()->IsAuto(), mode != NONE);
    EXPECT_EQ(BannerShows(), mode == NORMAL || mode == USE_SKILL);
    EXPECT_EQ(IsShown("UI_InGameAction/Skill1/spt_auto"), mode == USE_SKILL)
        << "he has chosen no skill for AUTO";
  }
  // The key is held for five frames, then let go, so that it doesn't go on steering the hero.
  PostInput(KeyEvent{Key{'w'}, true});
  Frame(5);
  PostInput(KeyEvent{Key{'w'}, false});
  EXPECT_FALSE(Hero()->IsAuto() || BannerShows());
}

TEST_F(AutoHunting, AWindowOfTheMenuInterruptsItForSomeSeconds) {
  using enum eEventDelegate;
  PressAuto();
  for (const auto entry : {STORE, PASS_SHOP, PASS_ADMISSION, GUILDWAR_STRENGTH}) {
    ASSERT_TRUE(Hero()->IsAutoMode());
    UI_MainCategory::instance->ExecuteEvent(entry);
    Wait(3);
    // IsAuto stays true during an interruption, while IsAutoMode tells whether he acts on it now.
    // After 3 seconds he still waits; after 4 he goes on.
    EXPECT_TRUE(Hero()->IsAuto() && !Hero()->IsAutoMode()) << NameOf(entry);
    Wait(1);
    EXPECT_TRUE(Hero()->IsAutoMode()) << "the window may stay open";
    CloseUIAll();
    Wait(0.2);
  }
}

TEST_F(AutoHunting, AQuestionHoldsTheHeroUntilHeIsStruck) {
  PressAuto();
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = "Go?", .text = "Now?"});
  Hero()->AutoInterrupt();
  // Twice as long as a window of the menu holds him, so it must be the open question that keeps
  // him waiting.
  Wait(8);
  EXPECT_FALSE(Hero()->IsAutoMode());
  // The check itself puts him into battle each time it is asked, so the blow is repeated until he
  // goes on or the time is over.
  const auto goesOn = [] {
    Hero()->SetBattleState(true);
    return Hero()->IsAutoMode();
  };
  EXPECT_TRUE(Within(5, goesOn));
}

TEST_F(AutoHunting, APressOfTheButtonEndsAnInterruption) {
  PressAuto();
  UI_MainCategory::instance->ExecuteEvent(eEventDelegate::STORE);
  CloseUIAll();
  // This press comes well within the 3 seconds for which the shop would still hold him, so the
  // interruption can't have ended by itself.
  PressAuto();
  EXPECT_TRUE(Hero()->IsAutoMode());
  EXPECT_EQ(Hero()->hunting->huntingMode, USE_SKILL) << "it goes one step on, as always";
}

TEST_F(AutoHunting, NoWayLeadsOutOfAFight) {
  // The lobby of the guild is one of the ways, so he needs a guild first. Without one, a refusal
  // could have another reason than the fight.
  practice::RunDebugCommand(server.world, "guild-leader");
  ASSERT_TRUE(InTime([] { return GuildData::IsGuild(); }));
  const std::pair<std::function<void()>, std::string_view> ways[]{
      {UI_Shortcut_MMO::SpecialMapLeave, "IDS_PK_BattleIng_CantMove"},
      {[] { GoTo(GoPageType::STORY); }, "IDS_PK_BattleIng_CantUse"},
      {[] { UI_MainCategory::instance->ExecuteEvent(eEventDelegate::GUILD_LOBBY); },
       "IDS_PK_BattleIng_CantUse"}};
  for (const auto& [leave, refusal] : ways) {
    // The last two ways give the same refusal, so the old tooltip must be gone, or it would pass
    // for the new one.
    ASSERT_TRUE(InTime([] { return !IsShown("UI_Tooltip"); }));
    Hero()->SetBattleState(true);
    leave();
    EXPECT_TRUE(InTime([&] { return TextAt("UI_Tooltip") == Text(refusal); }));
    EXPECT_FALSE(Hero()->IsAuto()) << "he ends no fight by himself";
    Hero()->SetBattleState(false);
    // The refused way mustn't be caught up on once the fight is over. A missing hero counts as
    // leaving too, since he is gone while the region changes.
    EXPECT_FALSE(Within(5, [] { return !Hero() || Hero()->GetIsWarp(); }));
  }
}

TEST_F(AutoHunting, AQuestsHuntLeavesOtherMonstersAlone) {
  // The wrong monster is the nearer one, at 3 from the middle against 8, so a hunt that took the
  // nearest would fail.
  const auto other = CallUp(slime, {97, 100}), wanted = CallUp(boar, {108, 100});
  wanted->comesBack = false;
  Hero()->SetQuestMonsterFind(true);
  Hero()->Navgation_Add({.position = {100, 0, 115}, ._ePathTye = PathType::POSITION});
  Wait(0.3);
  Hero()->AutoStart(QuestTitleType::MONSTER, 20010002);
  EXPECT_TRUE(InTime([&] { return wanted->hp == 0; }));
  // Time in which he could turn to the slime after the quest's monster has fallen.
  Wait(3);
  EXPECT_GT(other->hp, 0);
}

TEST_F(AutoHunting, TheOfferOfAWarpClosesItselfAndNoOther) {
  constexpr int seconds = 5;
  const auto asks = [] { return IsShown("UI_Popup_TowButton_Cost"); };
  const auto quests = TableManager::instance->tableDataQuestMMO.GetDatas();
  // Takes the first quest that has a ticket for a direct move, so the test depends on no certain
  // quest. The next line must stop the test if there is none, before the row is read.
  const auto quest =
      std::ranges::find_if(quests, [](const auto* row) { return row->directMoveTicketID != 0; });
  ASSERT_NE(quest, quests.end());
  UI_AutoHunting& banner = *UI_AutoHunting::instance;
  for (const bool asksElse : {false, true}) {
    banner.DisplayBtnDirectWarp(true, (*quest)->questID);
    banner.Request_DirectMove(seconds);
    Wait(1);
    ASSERT_TRUE(asks());
    if (asksElse)
      CommonMethod::CreateEventOpenPopupTwoButtonCost(
          {.title = "Title", .text = "Text", .yes = "Buy", .cost = 1, .costId = 1});
    // With the second before, 6 seconds have passed and the offer of 5 is over. A question asked
    // in the meantime must still be open, so the result equals asksElse.
    Wait(seconds);
    EXPECT_EQ(asks(), asksElse);
  }
}

TEST_F(AutoHunting, HeWalksBackWhenHeHasStrayedAndGoesOnAfterAButton) {
  PressAuto();
  // 22 from the middle is far enough to make him turn back. The test after this one uses the same
  // spot and expects the opposite.
  Hero()->Object().SetPosition({122, 0, 100});
  EXPECT_TRUE(InTime([] { return DistanceFromMiddle() < 0.6f; }));
  Hero()->AutoPause();
  EXPECT_TRUE(Hero()->IsAutoPause());
  // The pause ends by itself within 0.4 seconds. AUTO stays on all the while, which tells a pause
  // from an end.
  Wait(0.4);
  EXPECT_TRUE(Hero()->IsAuto() && !Hero()->IsAutoPause());
}

TEST_F(AutoHunting, AHuntThatBeginsDuringAWalkMayGoAnywhere) {
  // The walk must be under way before AUTO is pressed; that is the one difference from the test
  // above.
  Hero()->Navgation_Add({.position = {100, 0, 115}, ._ePathTye = PathType::POSITION});
  Wait(0.3);
  PressAuto();
  Hero()->Object().SetPosition({122, 0, 100});
  // He starts at 22, so a single step back towards the middle would bring him below 21 and be
  // noticed.
  EXPECT_FALSE(Within(3, [] { return DistanceFromMiddle() < 21; }));
}

TEST_F(AutoHunting, OneThatThePlayerHasPickedIsReachedHoweverFar) {
  // The monster stands 27 away, and the eyesight of 40 covers that. AUTO isn't pressed here: the
  // picked target alone makes him go.
  GameOption::instance->maxEyesight = 40;
  const auto far = CallUp(slime, {100, 127});
  Hero()->SetTarget(Monsters().GetMonster(far->objectId), 0, true);
  EXPECT_TRUE(InTime([&] { return far->hp == 0; }));
}

TEST_F(AutoHunting, ThatNobodyIsNearIsSaidOnceAndOverNoWindow) {
  const auto isSaid = [] {
    return IsShown("UI_Tooltip") && TextAt("UI_Tooltip") == Text("IDS_Auto_NothingNear");
  };
  PressAuto();
  Open(Page::Mounts);
  // Nine seconds are enough for the message to fall due, which the next check shows: it comes
  // within a second after the page is closed.
  EXPECT_FALSE(Within(9, isSaid));
  Back();
  EXPECT_TRUE(Within(1, isSaid));
  // The message must vanish first, or the following check would see the old one and take it for a
  // second.
  ASSERT_TRUE(InTime([&] { return !isSaid(); }));
  EXPECT_FALSE(Within(12, isSaid));
  EXPECT_LT(DistanceFromMiddle(), 1);
}

TEST_F(AutoHunting, AQuestsHeroIsToldOnceToWaitForTheNextMonster) {
  const auto isSaid = [] {
    return IsShown("UI_Tooltip") && TextAt("UI_Tooltip") == Text("IDS_Auto_NextComes");
  };
  Hero()->AutoStart(QuestTitleType::MONSTER, 20010002);
  // No monster has been called up yet, so there is nothing for the quest to hunt and the message
  // is due.
  EXPECT_TRUE(Within(9, isSaid));
  const auto next = CallUp(boar);
  next->comesBack = false;
  // Both must hold together: the boar is dead, and the first message is gone. From then on a new
  // one would be a repetition.
  ASSERT_TRUE(InTime([&] { return next->hp == 0 && !isSaid(); }));
  EXPECT_FALSE(Within(12, isSaid));
}

TEST_F(AutoHunting, HeGathersOneHerbAfterAnother) {
  constexpr std::int32_t herb = 1001, herbItem = 52001003;
  auto zone = Zone();
  // The herbs lie on both sides of the middle, at 4 and at 5. An x below 96 therefore shows that
  // he has gone on to the second.
  for (const float x : {104.0f, 95.0f}) practice::PlaceGadget(zone, herb, {x, 100});
  const auto held = [] { return WorldMap_PC_LobbyController::GetItemCount(herbItem); };
  const int before = held();
  Hero()->AutoStart(QuestTitleType::GATHERING, herb);
  EXPECT_TRUE(InTime([&] { return held() > before; }));
  EXPECT_TRUE(InTime([&] { return Hero()->Object().Position().x < 96; }));
}

TEST_F(AutoHunting, APlayerInTheSafeZoneIsLeftAlone) {
  const auto other = Stranger("Rook", {105, 100}, practice::GrownHero);
  Wait(1);
  const auto figure = WorldMap_FieldManager::instance->GetPlayer(other->location.objectId);
  ASSERT_TRUE(figure);
  PressAuto();
  // The other player is made the target by hand, so AUTO must let go of a target it has, not just
  // refrain from choosing it.
  Hero()->target = figure;
  Frame(3);
  EXPECT_NE(Hero()->target, figure);
}

TEST_F(AutoHunting, WhomHeHasGivenUpHeLeavesAlone) {
  const Ref<SceneObject> monster = Puppet(slime)->Object();
  PressAuto();
  ASSERT_EQ(Hero()->target, monster);
  // The target is emptied and handed over as excluded in one step. Without the exclusion he would
  // pick the same monster again, as the check above shows that he does.
  Hero()->hunting->SetExcludedTarget(std::exchange(Hero()->target, {}));
  Frame(3);
  EXPECT_FALSE(Hero()->target);
}

TEST_F(AutoHunting, InAMineItDigsOneVeinAfterAnother) {
  constexpr std::int32_t mine = 100001, ore = 52001001;
  ASSERT_TRUE(TravelTo(mine, {100, 30}));
  Wait(1);
  const auto held = [] { return WorldMap_PC_LobbyController::GetItemCount(ore); };
  // A count below 0 is taken as 0, so that the sum below starts from a real amount.
  const int before = std::max(held(), 0);
  PressAuto();
  EXPECT_EQ(Hero()->hunting->huntingMode, GATHER);
  // At least two more are needed: from 0 the count must reach 2.
  EXPECT_TRUE(InTime([&] { return held() > before + 1; }));
  // In the mine the second press already switches AUTO off, while the round in a field has four
  // steps.
  PressAuto();
  EXPECT_FALSE(Hero()->IsAuto());
}

// The parameter is the number of the class in the character select.
class FirstFights : public MonsterGame, public testing::WithParamInterface<int> {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer(GetParam()));
    practice::SendRegionWarp(server.world, Client("Newbie"), meadow, {100, 100});
    ASSERT_TRUE(Arrives());
    // AUTO is switched on once and stays on for both fights of the test.
    PressAuto();
  }
  // Waits until one of the two is dead. If neither falls in 180 seconds, the expectation fails and
  // the result is false. If both fall, it counts as a win.
  bool Beats(std::int32_t spawn) {
    const auto foe = practice::ZoneMonster::Make(spawn);
    foe->position = foe->home = {103, 100};
    practice::Zone(server.world, *Client("Newbie").place).Add(foe);
    EXPECT_TRUE(Within(180, [&] { return foe->hp == 0 || Hero()->IsDead(); }, 0.05));
    return foe->hp == 0;
  }
};

TEST_P(FirstFights, ASlimeFallsAndABanditWins) {
  // The slime has to come first, because the hero isn't expected to outlive the bandit.
  EXPECT_TRUE(Beats(slime));
  EXPECT_FALSE(Beats(bandit));
}

// The end of the range is left out, so the classes are 0 to 3.
INSTANTIATE_TEST_SUITE_P(EachClass, FirstFights, testing::Range(0, 4));

// The parameter is the number of the class in the character select. HUNT_MINUTES makes the test longer.
class LongHunt : public MonsterGame, public testing::WithParamInterface<int> {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran(GetParam()));
    ASSERT_TRUE(TravelTo(meadow, {50, 50}));
  }

  // The object itself counts too: one with two children that have none gives 1 + 1 + 1 = 3.
  static std::size_t CountBelow(const SceneObject& object) {
    std::size_t count = 1;
    for (const auto child : object.Children()) count += CountBelow(*child);
    return count;
  }
  static std::size_t CountObjects() {
    std::size_t count = 0;
    for (const auto root : SceneRoots()) count += CountBelow(*root);
    return count;
  }
  // Hunts for that many seconds, and returns how many monsters were killed.
  std::size_t Hunt(int seconds) {
    // A dead monster can be met in several seconds running, and the set counts it once. One that
    // returns under the same id adds nothing either.
    std::set<std::uint32_t> slain;
    for (int second = 0; second < seconds; ++second) {
      // 20 frames of 0.05 seconds make one second, so the zone is looked at once a second.
      Frame(20, 0.05);
      for (const auto& monster : Zone().All<practice::ZoneMonster>()) {
        if (monster->hp == 0) slain.insert(monster->objectId);
      }
    }
    return slain.size();
  }
};

TEST_P(LongHunt, NeverStallsAndStopsGrowing) {
  constexpr int roundSeconds = 30;
  const char* minutes = std::getenv("HUNT_MINUTES");
  // HUNT_MINUTES of 5 gives 300 / 30 = 10 rounds; without it there are 2, which is one minute.
  const int rounds = minutes ? std::atoi(minutes) * 60 / roundSeconds : 2;
  PressAuto();
  std::size_t atHalfTime = 0;
  for (int round = 1; round <= rounds; ++round) {
    ASSERT_GE(Hunt(roundSeconds), 2) << "round " << round << ", state "
                                     << static_cast<int>(Hero()->GetState());
    // After round 5 of 10, or round 1 of 2. By then the things that are loaded once should be
    // there, so the second half shows what keeps piling up.
    if (round == rounds / 2) atHalfTime = CountObjects();
  }
  // Less than a twentieth more is allowed: with 2000 objects at half time, the end must stay below
  // 2100.
  EXPECT_LT(CountObjects(), atHalfTime + atHalfTime / 20);
}

INSTANTIATE_TEST_SUITE_P(EachClass, LongHunt, testing::Range(0, 4));

} // namespace
