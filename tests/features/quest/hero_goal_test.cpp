// The player gives the hero several orders, one after another. In the end, the hero has to go where the last
// one sends him, and stay there.
#include "core/settings/present_region.h"
#include "features/notices/auto_quest_question.h"
#include "features/quest/lesson_pace.h"
#include "features/tutorial/tutorial_manager.h"
#include "gear/items/use_item.h"
#include "kit/monster_game.h"
#include "kit/orders.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/world/debug_commands.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"

namespace {

using namespace orders;

// In these tests, entry 0 of the quest list is the hero's quest, and a scroll's job appears as
// entry 1. That is why the two are tapped by position.
constexpr std::string_view info = "Quest/ScrollView/0/Normal/btn_info", teleport = "Frame/Buttons/btn_left",
                           hunt = "IDS_Quest_Message_Button_Hunt", npc = "IDS_Quest_Message_Button_NPC";

constexpr std::int32_t scroll = 55211124; // its quest asks for 20 wolves

// The tests share a pattern. Begin() puts a hero with one quest at an empty place, Beat() and
// BeginJob() bring quest and job to the wanted state, Touch() gives the orders by the real
// buttons, and Within() watches whether he obeys. Kills are counted directly in the practice
// world, so no result depends on how fast he fights.
class HeroGoals : public MonsterGame {
 protected:
  static constexpr double frame = 0.05; // seconds; longer ones save work

  void SetUp() override {
    // Has to be set before he enters, so that the world already gives quests when the town loads.
    server.world.givesQuests = true;
    ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
    ASSERT_TRUE(InTime([] { return bool(TownGame::Hero()); }));
  }

  // The hero's only quest is the hunt after `lastDone`. He comes to a place without monsters. If he doesn't
  // know AUTO, a tap begins the lesson about it.
  void Begin(int level, std::int32_t lastDone, std::int32_t region, vector2 place, bool knowsAuto = true) {
    practice::Player& player = *Client().player;
    PrepareHero(player, level, lastDone, knowsAuto);
    ThisHero().Of<LessonPace>().nextAt =
        std::numeric_limits<double>::infinity(); // no lesson begins by itself
    player.Leader().bag.AddToStack(teleportTicket, 5);
    practice::SendRegionWarp(server.world, Client(), region, place);
    // The warp takes a moment. Without this pause, the hero and the quest entry of the place that
    // he is leaving could satisfy the next check at once.
    Wait(2);
    ASSERT_TRUE(InTime([] { return WorldHero() && IsShown(quest); }));
    // In the town, Hero() is null although WorldHero() exists. There is no fight to prepare there,
    // so tests that begin in region 2100 end their preparation here.
    if (!Hero()) return;
    GameOption::instance->maxEyesight = 20;
    // Monsters that live here would start fights which the test hasn't ordered. Those that a test
    // needs are called up later, one by one.
    for (const auto& monster : Zone().All<practice::ZoneMonster>()) Zone().Remove(monster->objectId);
    Wait(1);
  }

  // The player gets that many scrolls, and uses the first one.
  void BeginJob(std::int32_t kind = scroll, int count = 1) {
    practice::Give(server.world, Client(), {practice::ItemAmount(kind, count)});
    // Gives the scrolls a few frames to arrive in the client's bag before UseItem() looks for one.
    Frame(3);
    ASSERT_TRUE(UseItem(kind));
  }
  // Counts the kills without any fight, so a quest can be finished while the hero walks, talks or
  // stands in another region. The half second lets the client hear of the progress before the test
  // goes on.
  void Beat(std::int32_t monster, int count) {
    practice::CountDeed(server.world, *Client().player, QuestTitleType::BATTLE, monster, count);
    Wait(0.5);
  }
  // The hero has done the job of the first of two scrolls. The player refuses to let him leave the castle for
  // that of the second one.
  void StayDespiteNextJob() {
    constexpr std::int32_t wolves = 20010003;
    // With this option, the end of the first job makes the second scroll start by itself. That
    // start raises the question which Back() then answers with a refusal.
    GameOption::instance->isAutoQuestScroll = true;
    ASSERT_NO_FATAL_FAILURE(BeginJob(scroll, 2));
    Wait(1);
    Beat(wolves, 20);
    ASSERT_TRUE(InTime([] { return IsShown(yes); }));
    Back();
  }
  static void Touch(std::initializer_list<std::string_view> buttons) {
    // Each button is waited for, so a list may lead through several windows that open one after
    // another. A failed ASSERT_TRUE leaves only this function; the caller's
    // ASSERT_NO_FATAL_FAILURE is what ends the test.
    for (const std::string_view button : buttons) ASSERT_TRUE(TapInTime(button)) << button;
  }
  // The player opens the map at the page of a monster, and sends the hero to its place.
  static void OpenMap() { Touch({"btn_WorldMap", "btn_Monster", "Grid/1", "Grid/1/btn_Info"}); }
  static void WalkThere() { Touch({"Panel_Info/Frame/Bottom/btn_Move"}); }
  // Returns as soon as he is seen on auto. Expected to be false, it watches for the whole time:
  // EXPECT_FALSE(Hunts(5)) means that he wasn't seen on auto for five seconds. A missing Hero(),
  // as in the town or between regions, counts as not hunting.
  static bool Hunts(double seconds = 60) {
    return Within(seconds, [] { return Hero() && Hero()->IsAuto(); }, frame);
  }
  // A monster hits the hero, and survives all that he does.
  std::uint32_t MeetMonster(vector2 place) {
    const auto foe = CallUp(slime, place);
    // With this much health the fight doesn't end by a kill. It lasts until the test removes the
    // monster by the returned id, or until the hero leaves.
    foe->hp = foe->maxHp = dummyHealth;
    foe->Provoke(HeroId());
    return foe->objectId;
  }
  static bool Talks(double seconds = 60) {
    return Within(seconds, [] { return IsShown("UI_Conversation2"); }, frame);
  }
};

// Monsters and the NPC of this quest are in the meadow.
constexpr std::int32_t beforeBandits = 11115, bandits = 20010004;

// One bandit now and 29 later make the 30 that the quest asks for. The walk lies between them and
// is over before the ticket is used. If it were remembered, the last tap would lead him back to
// its goal, and the conversation wouldn't open.
TEST_F(HeroGoals, AWalkByTheMapIsForgottenOnceItIsOver) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  Beat(bandits, 1);
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  ASSERT_NO_FATAL_FAILURE(WalkThere());
  ASSERT_TRUE(Within(60, [] { return !Hero()->IsNavigation(); }, frame));
  ASSERT_NO_FATAL_FAILURE(Touch({info, teleport, pay}));
  ASSERT_TRUE(Hunts());
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton}));
  Beat(bandits, 29);
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  EXPECT_TRUE(Talks());
}

TEST_F(HeroGoals, OnTheWayToTheNpcABlowDoesntTurnHimRound) {
  ASSERT_NO_FATAL_FAILURE(Begin(14, beforeBandits, meadow, {60, 130}));
  // After 10 of 30 bandits, a tap on the quest offers a choice: to hunt on, or to go to the NPC.
  // With none beaten, the same tap starts the hunt without a question.
  Beat(bandits, 10);
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  ASSERT_TRUE(Hunts());
  // Two wolves that don't die go on hitting him while he gets his new orders. These are the blows
  // that could draw him back into the fight.
  for (const float x : {48.0f, 50.0f}) {
    const auto foe = CallUp(wolf, {x, 142});
    foe->hp = foe->maxHp = dummyHealth;
    foe->Provoke(HeroId());
  }
  Wait(2);
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  Wait(5);
  // He must still be fighting when the player chooses the NPC. Otherwise, the walk that follows
  // would prove nothing about blows.
  ASSERT_TRUE(Hero()->IsAuto());
  ASSERT_NO_FATAL_FAILURE(Touch({npc}));
  Wait(0.5);
  EXPECT_TRUE(IsShown("Quest/ScrollView/0/Normal/Fx_UI_QuestListOn_A")) << "the mark of the followed quest";
  EXPECT_TRUE(Talks());
}

TEST_F(HeroGoals, TheNextScrollDoesntCallHimBackFromAWalk) {
  constexpr std::int32_t wolves = 20010003;
  ASSERT_NO_FATAL_FAILURE(Begin(14, beforeBandits, meadow, {60, 130}));
  GameOption::instance->isAutoQuestScroll = true;
  // Three scrolls are needed: the first ends while he hunts, the second while the map is open, and
  // the third is the one that must not call him back.
  ASSERT_NO_FATAL_FAILURE(BeginJob(scroll, 3));
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  ASSERT_TRUE(Hunts());
  Beat(wolves, 20);
  // Both jobs use the same entry, so only the counter tells them apart. The space before the 0
  // matters: without it, the finished first job would match too, because "20/20" also ends with
  // "0/20".
  const auto isNew = [] { return TextAt("Quest/ScrollView/1/Normal/lbl_progress").ends_with(" 0/20"); };
  ASSERT_TRUE(Within(5, isNew)) << "the second scroll's quest";
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  EXPECT_TRUE(Hunts(5)) << "the tap came too late";
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  // Ends the second job behind the open map. So the third scroll starts just before the player
  // sends the hero for a walk, and the walk is the later order.
  Beat(wolves, 20);
  ASSERT_NO_FATAL_FAILURE(WalkThere());
  EXPECT_FALSE(Hunts(5));
  EXPECT_TRUE(IsShown("Quest/ScrollView/1")) << "the next scroll's quest";
}

TEST_F(HeroGoals, ThePageOfAQuestOpensAsSoonAsTheNpcHasGivenIt) {
  constexpr std::int32_t before = 11001;
  ASSERT_NO_FATAL_FAILURE(Begin(3, before, 2100, {80, 118}));
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_TRUE(Talks());
  Back();
  EXPECT_TRUE(TapInTime(info));
}

TEST_F(HeroGoals, WhoHasHuntedOnAndPaysATicketStaysBesideTheNpc) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  Beat(bandits, 10);
  ASSERT_NO_FATAL_FAILURE(Touch({quest, hunt}));
  ASSERT_TRUE(Hunts());
  // The player chose the hunt a moment ago, but the ticket is his newer order. It takes the hero
  // to the NPC, and the earlier choice must not lead him away before they talk.
  ASSERT_NO_FATAL_FAILURE(Touch({info, teleport, pay}));
  EXPECT_TRUE(Talks());
}

TEST_F(HeroGoals, WhoIsSentBackToAHuntInACastleHuntsThere) {
  constexpr std::int32_t before = 11122, swordsmen = 20010016;
  ASSERT_NO_FATAL_FAILURE(Begin(31, before, 2100, {100, 100}));
  Beat(swordsmen, 20);
  ASSERT_NO_FATAL_FAILURE(Touch({quest, hunt}));
  // He starts in the town, where Hero() is null, so this can only become true after he has
  // travelled to the place of the hunt.
  EXPECT_TRUE(Hunts());
}

TEST_F(HeroGoals, WhoStandsInAGateTurnsToTheNpcInTheTown) {
  constexpr std::int32_t before = 11001, slimes = 20010001;
  ASSERT_NO_FATAL_FAILURE(Begin(3, before, 2100, {184, 100}));
  Beat(slimes, 15);
  // The key is held until the gate asks its question, and released before the refusal. If it
  // stayed down, he would go on walking into the gate, and the tap on the quest would compete with
  // the key.
  PostInput(KeyEvent{Key::Right, true});
  ASSERT_TRUE(InTime([] { return IsShown("ButtonOK"); }));
  PostInput(KeyEvent{Key::Right, false});
  Back();
  Wait(1);
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  // The gate is right beside him, so five seconds are enough to notice a hero who still wants to
  // go through it.
  EXPECT_FALSE(Within(5, [] { return !TownGame::Hero(); }, frame)) << "he leaves the town";
  EXPECT_TRUE(Talks());
}

TEST_F(HeroGoals, WhoClosesTheQuestionInAFightOrChoosesTheHuntStaysWhereHeIs) {
  constexpr std::int32_t before = 11122, swordsmen = 20010016;
  // Off during the preparation, so that the quest doesn't set him going by itself before he stands
  // in the meadow. It is switched on again for the part that is tested.
  GameOption::instance->isAutoQuestProcess = false;
  ASSERT_NO_FATAL_FAILURE(Begin(31, before, 2100, {100, 100}));
  Beat(swordsmen, 20);
  ASSERT_TRUE(TravelTo(meadow, {60, 60}));
  // Begin() ended early in the town and removed no monsters, so the meadow has to be emptied here.
  for (const auto& monster : Zone().All<practice::ZoneMonster>()) Zone().Remove(monster->objectId);
  GameOption::instance->isAutoQuestProcess = true;
  // Both rounds start from the same state: a new monster, a fight and the open question. The first
  // round closes the question, the second chooses the hunt. Once the monster is gone, nothing
  // holds him, so any journey within 30 seconds comes from an order that he should have dropped.
  for (const bool choosesHunt : {false, true}) {
    const std::uint32_t foe = MeetMonster({62, 60});
    ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
    ASSERT_NO_FATAL_FAILURE(Touch({quest}));
    ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
    choosesHunt ? Touch({hunt}) : Back();
    Zone().Remove(foe);
    EXPECT_FALSE(Within(30, [] { return !Hero() || Hero()->IsNavigation(); }, frame)) << choosesHunt;
  }
}

TEST_F(HeroGoals, WhoIsSentElsewhereFromAQuestsHuntHandsItInOnceItIsDone) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  ASSERT_NO_FATAL_FAILURE(Touch({"Panel_Info/Frame/Bottom/btn_Warp"}));
  ASSERT_TRUE(Hunts()) << "he comes from his way to the quest";
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  // Auto mode alone isn't enough, because he can have it while he is still on his way. Only
  // without navigation has he reached the quest's hunt.
  ASSERT_TRUE(Within(60, [] { return Hero()->IsAutoMode() && !Hero()->IsNavigation(); }, frame));
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  ASSERT_NO_FATAL_FAILURE(WalkThere());
  // Looked at without waiting: on the walk he isn't hunting. So the next check sees a new hunt at
  // the goal, not the one that he has just left.
  ASSERT_FALSE(Hero()->IsAuto());
  ASSERT_TRUE(Hunts()) << "he comes from the quest's hunt";
  // He now hunts where the map has sent him, but the quest is still the reason for his auto. So
  // when its 30 bandits are complete, he has to go to the NPC without another tap.
  Beat(bandits, 30);
  EXPECT_TRUE(Talks());
}

TEST_F(HeroGoals, AWindowDoesntEndAHuntThatPaysMore) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  GameOption::instance->isAutoQuestProcess = false;
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_TRUE(Hunts());
  // From 10 bandits on, the quest could be handed in, though the hunt may go on to 30. Opening and
  // closing a window must not be taken for a reason to stop now.
  Beat(bandits, 10);
  ASSERT_NO_FATAL_FAILURE(Touch({menu, shop}));
  CloseAll();
  EXPECT_FALSE(Within(10, [] { return !Hero() || !Hero()->IsAuto(); }, frame));
}

TEST_F(HeroGoals, ATicketToAQuestsMonstersLeavesThePlayerHisAuto) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_TRUE(Hunts());
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton, "btn_WorldMap", "btn_Monster", "Grid/4", "Grid/4/btn_Info",
                                 "Panel_Info/Frame/Bottom/btn_Warp"}));
  // Waits until the old place is gone. Otherwise, the hunt from before the ticket would satisfy
  // the next line at once.
  ASSERT_TRUE(InTime([] { return !Hero(); }));
  ASSERT_TRUE(Hunts());
  EXPECT_TRUE(Hero()->IsOnPlayersAuto());
}

TEST_F(HeroGoals, OnceTheQuestIsDoneATicketToItsMonstersLeavesHimThere) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  AnswerAutoQuests(false);
  Beat(bandits, 30);
  ASSERT_NO_FATAL_FAILURE(Touch({quest, "btn_WorldMap", "btn_Monster", "Grid/4", "Grid/4/btn_Info",
                                 "Panel_Info/Frame/Bottom/btn_Warp"}));
  // The warp needs two checks, first that it has begun and then that it is over. It may show in
  // two ways, as a missing hero or as a hero who is warping, and both are accepted. With the
  // second check alone, the hero who hasn't left yet would pass.
  ASSERT_TRUE(InTime([] { return !Hero() || Hero()->GetIsWarp(); }));
  ASSERT_TRUE(InTime([] { return Hero() && !Hero()->GetIsWarp(); }));
  EXPECT_FALSE(Within(20, [] { return !Hero() || Hero()->IsNavigation() || Hero()->IsAuto(); }, frame));
}

TEST_F(HeroGoals, ATapOnTheWayFromAutoOnlyStopsHimForAMoment) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {100, 60}));
  Hero()->vehicleID = 0; // on a horse, he would be past the monster
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton}));
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  ASSERT_NO_FATAL_FAILURE(WalkThere());
  Wait(2);
  // Read only after two seconds of walking, so that the monster stands close to him wherever he
  // has got to: if he is at {80, 60}, it appears at {76, 60}.
  const vector2 here = OnMap(Hero()->Object().Position());
  AddDummy({here.x - 4, here.z});
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Quest_Walk_Stopped"));
  // This has to come directly after the tap, because his auto returns by itself within the next
  // five seconds.
  EXPECT_FALSE(Hero()->IsAutoMode());
  EXPECT_TRUE(Within(5, [] { return Hero()->IsAutoMode(); }, frame));
}

TEST_F(HeroGoals, AFightInACastleRefusesAJobInTheMine) {
  constexpr std::int32_t mineScroll = 55211127, before = 11135, mist = 4002;
  constexpr std::string_view job = "Quest/ScrollView/1";
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  GameOption::instance->isAutoQuestProcess = false;
  ASSERT_NO_FATAL_FAILURE(BeginJob(mineScroll));
  MeetMonster({62, 60});
  ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
  ASSERT_NO_FATAL_FAILURE(Touch({job}));
  EXPECT_FALSE(Hunts(5)) << "the player fights by hand";
  // The same tap is tried under both settings. With the option off, the fight belongs to the
  // player and the job has to wait. With it on, the hero may break off the fight, although the
  // monster is still alive, and travel to the mine.
  GameOption::instance->isAutoQuestProcess = true;
  ASSERT_NO_FATAL_FAILURE(Touch({job}));
  EXPECT_TRUE(Within(60, [] { return PresentRegion() == mineRegion; }, frame)) << "he leaves the fight";
}

TEST_F(HeroGoals, FromHisWayToTheNpcAHeroTakesNoAutoAlong) {
  for (const std::string_view way : {"btn_Move", "btn_Warp"}) {
    ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
    GameOption::instance->isAutoQuestProcess = false;
    // With all 30 bandits beaten, the tap on the quest leads to the NPC and not to a hunt. Neither
    // a walk nor a ticket from there may end in auto. A hero who was on his way to the hunt would
    // fight at the new place.
    Beat(bandits, 30);
    ASSERT_NO_FATAL_FAILURE(Touch({quest}));
    ASSERT_TRUE(InTime([] { return Hero()->IsNavigation(); }));
    ASSERT_NO_FATAL_FAILURE(OpenMap());
    ASSERT_NO_FATAL_FAILURE(Touch({fmt::format("Panel_Info/Frame/Bottom/{}", way)}));
    EXPECT_FALSE(Hunts(30)) << way;
  }
}

TEST_F(HeroGoals, WhoStaysInACastleDespiteAJobElsewhereDoesntFight) {
  constexpr std::int32_t before = 11135, mist = 4002;
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  GameOption::instance->isAutoQuestProcess = false;
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  ASSERT_TRUE(InTime([] { return IsShown(yes); }));
  // Back() refuses to leave the castle. The tap on the job was also an order to fight, and it must
  // not be carried out here instead.
  Back();
  EXPECT_FALSE(Hunts(5));
}

TEST_F(HeroGoals, InACastleHeAsksOnceWhetherToLeaveForAJob) {
  constexpr std::int32_t before = 11135, mist = 4002, wolves = 20010003;
  const auto questions = [] {
    int asked = 0;
    // Counts how often he asks, refusing each time. A result of 1 means one question and then 40
    // seconds of silence. The limit of 3 ends the loop if he never stops asking, and the pause
    // after Back() keeps a closing window from being counted twice.
    while (asked < 3 && Within(40, [] { return IsShown(yes); }, frame)) {
      ++asked;
      Back();
      Wait(1);
    }
    return asked;
  };
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  GameOption::instance->isAutoQuestScroll = true;
  // The three scrolls are used up in order. The first job's end starts the second, which gives the
  // first question. The tap in the loop's first round repeats the second job, and the 20 wolves of
  // the other round end it and start the third.
  ASSERT_NO_FATAL_FAILURE(BeginJob(scroll, 3));
  Wait(1);
  Beat(wolves, 20);
  EXPECT_EQ(questions(), 1) << "the next scroll's job";
  for (const bool taps : {true, false}) {
    const vector2 here = OnMap(Hero()->Object().Position());
    const std::uint32_t foe = MeetMonster({here.x + 2, here.z});
    ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
    taps ? Touch({"Quest/ScrollView/1"}) : Beat(wolves, 20);
    // The monster can't be beaten, so the fight has to be ended here before the questions are
    // counted.
    Zone().Remove(foe);
    EXPECT_EQ(questions(), 1) << "in a fight, " << (taps ? "a tap" : "the next scroll's job");
  }
}

TEST_F(HeroGoals, WhoAgreesToLeaveACastleDuringAnAttackFirstLeavesTheFight) {
  constexpr std::int32_t before = 11135, mist = 4002;
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  ASSERT_TRUE(InTime([] { return IsShown(yes); }));
  MeetMonster({62, 60});
  ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
  ASSERT_NO_FATAL_FAILURE(Touch({yes}));
  // The first yes was given during a fight, so it only makes him get away from the monster. He
  // leaves the castle after the second one.
  ASSERT_TRUE(Within(60, [] { return IsShown(yes); }, frame)) << "he is asked again in the safe zone";
  ASSERT_NO_FATAL_FAILURE(Touch({yes}));
  // TownGame::Hero() shows that he is out of the castle, and the navigation shows that he is going
  // on to the job.
  EXPECT_TRUE(Within(30, [] { return TownGame::Hero() && WorldHero()->IsNavigation(); }, frame));
}

TEST_F(HeroGoals, AfterAWindowHeLeavesAFightForTheQuestThatThePlayerTaps) {
  constexpr std::int32_t before = 11143, mist = 4002; // the next quest is a hunt in this castle
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_TRUE(Hunts());
  const vector2 here = OnMap(Hero()->Object().Position());
  MeetMonster({here.x + 2, here.z});
  ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
  // The window interrupts him in the middle of the fight. The monster isn't removed, so afterwards
  // he is still under attack when the job is tapped, and has to get away before he can ask.
  ASSERT_NO_FATAL_FAILURE(Touch({menu, shop}));
  CloseAll();
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  EXPECT_TRUE(Within(60, [] { return IsShown(yes); }, frame)) << "he asks whether to leave the castle";
}

TEST_F(HeroGoals, WhoStaysInACastleDespiteTheNextScrollsJobDoesItOutside) {
  constexpr std::int32_t before = 11135, mist = 4002;
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(StayDespiteNextJob());
  Wait(1);
  ASSERT_NO_FATAL_FAILURE(Touch({leave, yes}));
  // The refusal counted only for as long as he stayed in the castle. Once the player himself leads
  // him out, the job that was put off goes on without another tap.
  EXPECT_TRUE(Within(30, [] { return TownGame::Hero() && WorldHero()->IsNavigation(); }, frame));
}

TEST_F(HeroGoals, WhoStaysInACastleDespiteAJobElsewhereStillBeginsTheQuestsOfThisCastle) {
  constexpr std::int32_t before = 11134, ember = 4001, mist = 4002;
  constexpr int next = 39; // level that the present quest asks for; the next quest leads to the other castle
  ASSERT_NO_FATAL_FAILURE(Begin(35, before, ember, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(StayDespiteNextJob());
  // He refused the job elsewhere, not his quests. When he reaches level 39 the present quest is
  // done, and the next one must still be able to take him from ember to mist.
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton, quest}));
  while (Client().player->Leader().Level() < next) practice::RunDebugCommand(server.world, "level");
  EXPECT_TRUE(Within(90, [] { return PresentRegion() == mist; }, frame));
}

TEST_F(HeroGoals, WhoLeavesTheMineDespiteAJobThereStaysOutside) {
  constexpr std::int32_t mineScroll = 55211127, before = 11135, golems = 20010009;
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mineRegion, {100, 100}));
  GameOption::instance->isAutoQuestScroll = true;
  ASSERT_NO_FATAL_FAILURE(BeginJob(mineScroll, 2));
  Wait(1);
  Beat(golems, 20);
  const auto isNew = [] { return TextAt("Quest/ScrollView/1/Normal/lbl_progress").ends_with(" 0/20"); };
  ASSERT_TRUE(Within(5, isNew)) << "the second scroll's quest";
  ASSERT_NO_FATAL_FAILURE(Touch({leave, yes}));
  ASSERT_TRUE(InTime([] { return bool(TownGame::Hero()); }));
  // The second scroll's job is still open and its golems are in the mine. The player has led him
  // out on purpose, so for a minute it must not draw him back in.
  EXPECT_FALSE(Within(60, [] { return !TownGame::Hero(); }, frame));
}

TEST_F(HeroGoals, ATapOnAJobThatIsDoneStartsNoFight) {
  constexpr std::int32_t wolves = 20010003;
  ASSERT_NO_FATAL_FAILURE(Begin(14, beforeBandits, meadow, {60, 130}));
  GameOption::instance->isAutoQuestProcess = false;
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  Wait(1);
  Beat(wolves, 20);
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1"}));
  Wait(1);
  // Closes whatever the tap has opened, so that no window can hide a hunt that was only waiting
  // for it to close.
  CloseAll();
  EXPECT_FALSE(Hunts(10));
}

TEST_F(HeroGoals, TheLessonOnAutoSendsNobodyAway) {
  // No scroll is used in this test, so entry 1 is the lesson here and not a job.
  constexpr std::string_view lesson = "Quest/ScrollView/1";
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}, false));
  const auto leavesLesson = [] {
    ASSERT_TRUE(Within(20, TutorialManager::IsRunning));
    // Leaving the lesson like this doesn't complete it. Its entry stays in the list and is tapped
    // again further down.
    TutorialManager::instance->TutorialCriticalExit();
  };
  const auto setsOut = [] { return Within(10, [] { return Hero() && Hero()->IsNavigation(); }, frame); };
  GameOption::instance->isAutoQuestProcess = false;
  Beat(bandits, 10);
  ASSERT_NO_FATAL_FAILURE(Touch({lesson}));
  ASSERT_NO_FATAL_FAILURE(leavesLesson());
  EXPECT_FALSE(setsOut()) << "he has no goal";

  ASSERT_NO_FATAL_FAILURE(Touch({quest, hunt}));
  ASSERT_TRUE(setsOut());
  ASSERT_NO_FATAL_FAILURE(Touch({lesson}));
  ASSERT_NO_FATAL_FAILURE(leavesLesson());
  EXPECT_TRUE(Hunts()) << "the player has sent him to the monsters, not to the NPC";

  GameOption::instance->isAutoQuestProcess = true;
  ASSERT_NO_FATAL_FAILURE(Touch(
      {"btn_WorldMap", "btn_Monster", "Grid/4", "Grid/4/btn_Info", "Panel_Info/Frame/Bottom/btn_Warp"}));
  // The lesson has to be tapped during the warp itself. After his arrival, he would no longer be
  // on his way, and the last check would mean nothing.
  ASSERT_TRUE(InTime([] { return Hero() && Hero()->GetIsWarp(); }));
  ASSERT_NO_FATAL_FAILURE(Touch({lesson}));
  EXPECT_FALSE(TutorialManager::IsRunning()) << "he is on his way by ticket";
}

TEST_F(HeroGoals, WhoIsSentToABossWaitsForItAlsoIfHeHasFoughtBefore) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  const std::uint32_t foe = MeetMonster({62, 60});
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton}));
  ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
  // Steering by hand ends his auto in the fight. The key is released as soon as that has happened,
  // or he would go on walking.
  PostInput(KeyEvent{Key('s'), true});
  ASSERT_TRUE(InTime([] { return !Hero()->IsAuto(); }));
  PostInput(KeyEvent{Key('s'), false});
  Zone().Remove(foe);
  Wait(4);
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  ASSERT_NO_FATAL_FAILURE(WalkThere());
  ASSERT_TRUE(Hunts());
  // An ID above 0 means that he is following a quest again. The earlier fight and the tap on the
  // quest could both lead to that, but the walk to the boss is the last order, so he has to stay
  // with it.
  EXPECT_FALSE(Within(60, [] { return UserInfo::instance().GetCurrentQuestID() > 0; }, frame));
}

TEST_F(HeroGoals, OnceTheBossIsBeatenHeGoesOnWithHisQuests) {
  ASSERT_NO_FATAL_FAILURE(Begin(12, beforeBandits, meadow, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(Touch({quest}));
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_NO_FATAL_FAILURE(Touch({boss, pay}));
  // He has to vanish from the old place first, so that the battle seen next is the one with the
  // boss.
  ASSERT_TRUE(InTime([] { return !Hero(); }));
  ASSERT_TRUE(Within(30, [] { return Hero() && Hero()->IsAuto() && Hero()->IsBattleState; }, frame));
  // Stands for the victory: with the monsters gone, he has nothing left to wait for. The quest
  // that was tapped before the boss appeared has to take over by itself.
  for (const auto& monster : Zone().All<practice::ZoneMonster>()) Zone().Remove(monster->objectId);
  EXPECT_TRUE(Within(60, [] { return UserInfo::instance().GetCurrentQuestID() > 0; }, frame));
}

TEST_F(HeroGoals, AfterHisLastJobAnEarlierOrderDoesntLeadHimAway) {
  constexpr std::int32_t wolves = 20010003;
  ASSERT_NO_FATAL_FAILURE(Begin(14, beforeBandits, meadow, {60, 130}));
  // The quest is complete and could be handed in at any time. Together with the walk by the map,
  // it is an earlier order that might wake up when the job ends.
  Beat(bandits, 30);
  ASSERT_NO_FATAL_FAILURE(OpenMap());
  ASSERT_NO_FATAL_FAILURE(WalkThere());
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  ASSERT_NO_FATAL_FAILURE(Touch({"Quest/ScrollView/1", "Quest/ScrollView/1"}));
  ASSERT_TRUE(Hunts());
  const vector2 here = OnMap(Hero()->Object().Position());
  const std::uint32_t foe = MeetMonster({here.x + 2, here.z});
  ASSERT_TRUE(InTime([] { return Hero()->IsBattleState; }));
  Zone().Remove(foe);
  Beat(wolves, 20);
  // The job has to be gone from the list before the minute begins. Until then, he is rightly busy
  // with it.
  ASSERT_TRUE(InTime([] { return !IsShown("Quest/ScrollView/1"); })) << "the job is handed in";
  EXPECT_FALSE(Within(60, [] { return UserInfo::instance().GetCurrentQuestID() > 0; }, frame));
}

TEST_F(HeroGoals, InACastleAJobElsewhereEndsNoHunt) {
  constexpr std::int32_t before = 11111, mist = 4002;
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(BeginJob());
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton, quest}));
  EXPECT_FALSE(Within(60, [] { return !Hero()->IsAuto(); }, frame));
}

TEST_F(HeroGoals, InACastleAHuntGoesOnAlthoughTheNextQuestIsAStage) {
  constexpr std::int32_t before = 11111, mist = 4002; // the next quest asks for the level that he has
  ASSERT_NO_FATAL_FAILURE(Begin(41, before, mist, {60, 60}));
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton, quest}));
  EXPECT_FALSE(Within(60, [] { return !Hero()->IsAuto(); }, frame));
  ASSERT_NO_FATAL_FAILURE(Touch({autoButton, autoButton, autoButton}));
  // Text() finds the message by its key, so the test doesn't depend on the wording.
  const auto readsWhy = [] { return TextAt("UI_Tooltip") == Text("SysMsg_Castle_not_AnotherDungeon"); };
  EXPECT_TRUE(Within(90, readsWhy, frame));
}

} // namespace
