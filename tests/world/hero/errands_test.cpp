#include "world/hero/errands.h"

#include <gtest/gtest.h>

namespace {

using enum Errands::Kind;
using Errand = Errands::Errand;

constexpr std::int32_t story = 11005, side = 12001, lesson = 13001;

const HeroNow::Quest open{.id = story}, done{.id = story, .isDone = true},
    sideQuest{.id = side, .group = QuestRepeatType::MISSION_SUB},
    teaching{.id = lesson, .group = QuestRepeatType::MISSION_SUB, .needsPlayer = true};

// The hero stands in the town, and has nothing to do but the main quest.
HeroNow InTown(const HeroNow::Quest& quest = open) {
  return {.quests = {quest}};
}

// Returns what the hero starts within that time.
std::optional<Errand> Starts(Errands& errands, const HeroNow& now, double seconds = 30) {
  constexpr double beat = 0.1;
  for (; seconds > 0; seconds -= beat) {
    if (const auto started = errands.Next(now, beat)) return started;
  }
  return {};
}

struct Case {
  const char* name;
  void (*before)(Errands&);
  HeroNow now;
  std::optional<Errand> starts;
};

constexpr auto nothing = [](Errands&) {};
constexpr auto handedInMain = [](Errands& errands) { errands.HandedIn(QuestRepeatType::MISSION_MAIN); };

const Case cases[] = {
    {"without a plan he stays", nothing, InTown(), {}},
    {"the next quest follows the last one", handedInMain, InTown(), Errand{NextQuest, story}},
    {"a lesson isn't the next quest", handedInMain, {.quests = {teaching}}, {}},
    {"of the group of the last one",
     [](Errands& errands) { errands.HandedIn(QuestRepeatType::MISSION_SUB); },
     {.quests = {open, sideQuest}},
     Errand{NextQuest, side}},
    {"he first hands in what the NPC beside him rewards",
     handedInMain,
     {.quests = {open, {.id = side, .isDone = true, .isNpcBeside = true}}},
     Errand{NextQuest, side}},
    {"the next quest asks nothing while the player fights by hand",
     handedInMain,
     {.quests = {{.id = story, .takesScreen = true}}, .isInFight = true, .hasInput = true},
     {}},
    {"nor while he taps his way through the menu",
     handedInMain,
     {.quests = {{.id = story, .takesScreen = true}}, .hasInput = true},
     {}},
    {"he hands in the main quest", nothing, InTown(done), Errand{HandIn, story}},
    {"not while the player has him on AUTO",
     handedInMain,
     {.quests = {done}, .isOnAuto = true, .isOnPlayersAuto = true},
     {}},
    {"nor while he walks to a place on the map",
     nothing,
     {.quests = {done}, .goesToPlace = true, .isWalking = true},
     {}},
    {"a job on a scroll is handed in on the spot, also on AUTO",
     nothing,
     {.quests = {{.id = side, .group = QuestRepeatType::SCROLL_SINGLE, .isDone = true}},
      .followed = side,
      .isOnAuto = true},
     Errand{HandIn, side}},
    {"also while the player has him on AUTO and the main quest is done",
     nothing,
     {.quests = {done, {.id = side, .group = QuestRepeatType::SCROLL_SINGLE, .isDone = true}},
      .isOnAuto = true,
      .isOnPlayersAuto = true},
     Errand{HandIn, side}},
    {"he does no quest where the player has sent him for a boss",
     handedInMain,
     {.quests = {open}, .isPlayerAway = true, .awaitsBoss = true},
     {}},
    {"but he fights it while the player is away",
     handedInMain,
     {.quests = {open}, .isPlayerAway = true, .awaitsBoss = true, .mayHunt = true},
     Errand{Hunt}},
    {"a newcomer without automatic quests gets a hint",
     nothing,
     {.quests = {done}, .goesOn = false, .isNewcomer = true},
     Errand{Hint, story}},
    {"a grown hero doesn't", nothing, {.quests = {done}, .goesOn = false}, {}},
    {"he hunts for nobody who hasn't left him on AUTO",
     nothing,
     {.quests = {done}, .goesOn = false, .isPlayerAway = true, .mayHunt = true},
     {}},
    {"he walks on after a window has stopped him", [](Errands& errands) { errands.WalkStopped(story); },
     InTown(), Errand{WalkOn, story}},
    {"he goes on once the stage's quest is done", [](Errands& errands) { errands.GoesToStage(story); },
     InTown(done), Errand{NextQuest, story}},
    {"but not if he has lost there", [](Errands& errands) { errands.GoesToStage(story); }, InTown(), {}},
    {"the player's tap replaces the plan",
     [](Errands& errands) {
       errands.HandedIn(QuestRepeatType::MISSION_MAIN);
       errands.Tapped(sideQuest);
     },
     InTown(),
     {}},
    {"an NPC thanks him without automatic quests, too",
     nothing,
     {.quests = {{.id = side, .isDone = true, .awaitsThanks = true}}, .goesOn = false},
     Errand{Thanks, side}},
};

TEST(Errands, FollowFromWhatHasHappenedAndFromWhatIsSo) {
  for (const Case& given : cases) {
    Errands errands;
    given.before(errands);
    EXPECT_EQ(Starts(errands, given.now), given.starts) << given.name;
  }
}

TEST(Errands, OfferADoneQuestOnceAndThenSayWhyTheHeroStands) {
  Errands errands;
  EXPECT_EQ(Starts(errands, InTown(done)), (Errand{HandIn, story}));
  EXPECT_FALSE(Starts(errands, InTown(done))) << "the player has closed its window";
  EXPECT_EQ(Starts(errands, InTown(done)), (Errand{Hint, story}));
  EXPECT_FALSE(Starts(errands, InTown(done), 600)) << "once is enough";
  errands.Fell();
  EXPECT_EQ(Starts(errands, InTown(done)), (Errand{HandIn, story})) << "he had fallen on the way";
}

TEST(Errands, SayOnlyOnceWhyTheHeroStandsWhateverIsPlanned) {
  Errands lost, taught;
  lost.GoesToStage(story);
  taught.HandedIn(QuestRepeatType::MISSION_MAIN);
  for (const auto& [errands, now] : {std::pair(&lost, InTown()), {&taught, InTown(teaching)}}) {
    EXPECT_EQ(Starts(*errands, now, 60), (Errand{Hint, now.quests[0].id}));
    EXPECT_FALSE(Starts(*errands, now, 600));
    errands->EnteredScene(now);
    EXPECT_TRUE(Starts(*errands, now, 60)) << "he has been away";
  }
}

TEST(Errands, HuntWhileOnlyThePlayerCanGoOn) {
  const HeroNow::Quest stage{.id = story, .takesScreen = true, .asksPlayer = true};
  HeroNow now{.quests = {stage, sideQuest}, .isPlayerAway = true, .mayHunt = true};
  Errands errands;
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, story})) << "he may only be watching";
  now.leavesUnanswered = true;
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, side})) << "nobody has answered";
  now.quests = {stage};
  EXPECT_EQ(Starts(errands, now), (Errand{Hint, story}));
  EXPECT_EQ(Starts(errands, now), Errand{Hunt});
  now.isOnAuto = true;
  now.mayHunt = false;
  EXPECT_FALSE(Starts(errands, now, 600)) << "he hunts already";
  now.quests = {stage, {.id = side, .group = QuestRepeatType::MISSION_SUB}};
  EXPECT_EQ(Starts(errands, now, 600), (Errand{NextQuest, side})) << "such a hunt ends for a quest";

  now.quests = {stage};
  now.isOnAuto = false;
  now.isInFight = true; // with monsters that are too weak to hurt him
  now.mayHunt = true;
  EXPECT_EQ(Starts(errands, now), (Errand{Hint, story}));
  EXPECT_EQ(Starts(errands, now), Errand{Hunt});
  now.isOnAuto = true;
  now.isPlayerAway = false;
  EXPECT_EQ(Starts(errands, now, 2), (Errand{Hint, story})) << "the player comes back";
  EXPECT_FALSE(Starts(errands, now, 600));
}

// What happens to a hero on AUTO. Afterwards he isn't on AUTO any more, and the player goes away.
struct EndOfHunt {
  const char* name;
  void (*happens)(Errands&, HeroNow&);
  bool huntsOn;
};

template <int seconds>
void SteerByStick(Errands& errands, HeroNow& now) {
  now.isOnAuto = false;
  now.isSteered = true;
  Starts(errands, now, seconds);
}

const EndOfHunt endsOfHunts[] = {
    {"a window, a quest, a warp or the end of a raid", [](Errands&, HeroNow&) {}, true},
    {"a fall", [](Errands& errands, HeroNow&) { errands.Fell(); }, true},
    {"another scene", [](Errands& errands, HeroNow& now) { errands.EnteredScene(now); }, true},
    {"the player looks in while the hero stands",
     [](Errands& errands, HeroNow& now) {
       now.isOnAuto = false;
       Starts(errands, now, 90);
     },
     true},
    {"he watches the hero's walk to a hunting ground",
     [](Errands& errands, HeroNow& now) {
       now.isOnAuto = false;
       now.isWalking = true;
       Starts(errands, now, 300);
     },
     true},
    {"he moves the hero a little on AUTO",
     [](Errands& errands, HeroNow& now) {
       now.isSteered = true;
       Starts(errands, now, 5);
     },
     true},
    {"a step by the stick ends AUTO", SteerByStick<1>, true},
    {"he leads the hero away by the stick", SteerByStick<8>, false},
    {"he switches AUTO to another mode", [](Errands& errands, HeroNow&) { errands.PressedAuto(true); }, true},
    {"he switches AUTO off", [](Errands& errands, HeroNow&) { errands.PressedAuto(false); }, false},
    {"he taps a quest", [](Errands& errands, HeroNow&) { errands.Tapped(open); }, false},
    {"he agrees to a stage", [](Errands& errands, HeroNow&) { errands.GoesToStage(story); }, false},
    {"he sends the hero to a place", [](Errands& errands, HeroNow& now) { errands.SentElsewhere(now); },
     false},
    {"he sends the hero away from a long fight",
     [](Errands& errands, HeroNow& now) {
       errands.EndHunt();
       now.isLeaving = true;
       Starts(errands, now, 60);
       now.isLeaving = false; // the warp follows
       Starts(errands, now, 5);
     },
     false},
};

TEST(Errands, HuntOnForAnAbsentPlayerUnlessHisCommandHasEndedTheHunt) {
  for (const bool goesOn : {false, true}) {
    for (const EndOfHunt& end : endsOfHunts) {
      Errands errands;
      HeroNow now{.goesOn = goesOn, .isOnAuto = true};
      Starts(errands, now);
      end.happens(errands, now);
      const HeroNow afterwards{.goesOn = goesOn, .isPlayerAway = true, .mayHunt = true};
      EXPECT_EQ(Starts(errands, afterwards), end.huntsOn ? std::optional(Errand{Hunt}) : std::nullopt)
          << end.name << (goesOn ? ", with automatic quests" : "");
    }
  }
}

TEST(Errands, LetAHeroStandWhomThePlayerHasKeptFromHisHunt) {
  Errands errands;
  Starts(errands, {.goesOn = false, .isOnAuto = true});
  Starts(errands, {.goesOn = false}, 300); // after a fall, the player shops in the town
  EXPECT_FALSE(Starts(errands, {.goesOn = false, .isPlayerAway = true, .mayHunt = true}, 600));
}

TEST(Errands, AskOnceWhetherTheHeroLeavesTheCastleToWhichThePlayerHasLedHim) {
  const HeroNow::Quest elsewhere{
      .id = story, .isDone = true, .isNpcHere = false, .takesScreen = true, .asksPlayer = true};
  HeroNow now{.quests = {elsewhere, {.id = side, .takesScreen = true, .asksPlayer = true}},
              .isInField = true,
              .isLedToCastle = true,
              .isPlayerAway = true,
              .mayHunt = true};
  Errands errands;
  EXPECT_TRUE(Starts(errands, now));
  const auto touch = [&] {
    now.isPlayerAway = false;
    now.hasInput = true;
    Starts(errands, now, 1);
    now.isPlayerAway = true; // the player watches the siege
    now.hasInput = false;
  };
  touch(); // the player says no
  for (int i = 0; i < 3; ++i) {
    const auto next = Starts(errands, now, 120);
    EXPECT_TRUE(!next || next->kind == Hint);
  }
  errands.Fell();
  EXPECT_FALSE(Starts(errands, now, 120));
  EXPECT_TRUE(Starts(errands, now, 300)) << "he has gone away, and the hero doesn't stand there all night";
  touch();
  now.leavesUnanswered = true;
  EXPECT_EQ(Starts(errands, now)->kind, Hint);
  EXPECT_EQ(Starts(errands, now), Errand{Hunt}) << "nobody is there";
  now.leavesUnanswered = false;
  touch();
  EXPECT_TRUE(Starts(errands, now, 120)) << "he has looked in without an answer";
  touch();
  errands.EnteredScene(now);
  EXPECT_TRUE(Starts(errands, now, 600)) << "in the next castle, he is asked again";
}

TEST(Errands, OpenAPageNoMoreThatThePlayerHasClosed) {
  const HeroNow::Quest smithy{.id = story, .takesScreen = true, .asksPlayer = true};
  HeroNow now{.quests = {smithy}, .isPlayerAway = true, .mayHunt = true};
  Errands errands;
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, story}));
  now.isScreenTaken = true;
  now.isReady = now.isPlayerAway = false;
  now.hasInput = true;
  Starts(errands, now, 1);
  now = {.quests = {smithy}, .isPlayerAway = true, .mayHunt = true};
  EXPECT_EQ(Starts(errands, now, 60), (Errand{Hint, story}));
  EXPECT_EQ(Starts(errands, now), Errand{Hunt});
  EXPECT_FALSE(Starts(errands, {.quests = {smithy}, .isOnAuto = true, .isPlayerAway = true}, 900));
  errands.Tapped(smithy);
  errands.GoOn();
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, story})) << "he asks for it again";
}

TEST(Errands, HandInAQuestAgainThatComesAgain) {
  HeroNow now{.quests = {{.id = side, .group = QuestRepeatType::SCROLL_SINGLE}}};
  Errands errands;
  for (int i = 0; i < 2; ++i) {
    now.quests[0].isDone = false;
    EXPECT_FALSE(Starts(errands, now));
    now.quests[0].isDone = true;
    EXPECT_EQ(Starts(errands, now), (Errand{HandIn, side})) << i;
  }
}

TEST(Errands, StayWhereThePlayerHasLedTheHero) {
  const HeroNow::Quest elsewhere{.id = story, .isDone = true, .isNpcHere = false};
  const HeroNow field{.quests = {elsewhere}, .isInField = true};
  Errands onFoot, byTicket, signedIn;
  onFoot.EnteredScene({});
  onFoot.EnteredScene(field);
  EXPECT_FALSE(Starts(onFoot, field));
  onFoot.EnteredScene(InTown(done));
  EXPECT_EQ(Starts(onFoot, InTown(done)), (Errand{HandIn, story})) << "back with the quest's NPC";

  byTicket.SentElsewhere(field);
  EXPECT_FALSE(Starts(byTicket, field));
  const HeroNow newlyDone{.quests = {elsewhere, {.id = story + 1, .isDone = true}}, .isInField = true};
  EXPECT_EQ(Starts(byTicket, newlyDone), (Errand{HandIn, story + 1})) << "a quest that he has done there";

  signedIn.EnteredScene(field);
  EXPECT_TRUE(Starts(signedIn, field)) << "nobody has led him here";
}

TEST(Errands, LeaveThePlayerInPeaceAfterATalk) {
  const HeroNow::Quest opensTalk{.id = story, .takesScreen = true};
  for (const auto& [quest, waits] : {std::pair(opensTalk, true), {open, false}}) {
    Errands errands;
    HeroNow now = InTown(quest);
    now.isScreenTaken = true;
    now.isReady = false;
    errands.Next(now, 0.1);
    errands.HandedIn(QuestRepeatType::MISSION_MAIN);
    now.isScreenTaken = false;
    now.isReady = true;
    EXPECT_EQ(!Starts(errands, now, 3.5), waits) << "a walk takes no screen";
    if (waits) EXPECT_TRUE(Starts(errands, now, 3));
  }
}

} // namespace
