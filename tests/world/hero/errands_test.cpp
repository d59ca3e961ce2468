/*
 * Checks which errand a hero starts by himself, such as handing in a quest, going on to the next
 * one or showing a hint. HeroNow is a snapshot of what is so at the moment, while an Errands
 * object remembers what has happened: plans, offers already made and hints already shown. A test
 * first reports events such as GoOn, Fell or EnteredScene, and then lets Starts pass time in small
 * beats until an errand comes. Calls on the same object build on each other, so their order and
 * their lengths are part of each test.
 */
#include "world/hero/errands.h"

#include <gtest/gtest.h>

namespace {

using enum Errands::Kind;
using Errand = Errands::Errand;

constexpr std::int32_t story = 11005, side = 12001, lesson = 13001;

// The main quests leave their group at its default. The others name MISSION_SUB, and needsPlayer
// sets a lesson apart from an ordinary side quest.
const HeroNow::Quest open{.id = story}, done{.id = story, .isDone = true},
    sideQuest{.id = side, .group = QuestRepeatType::MISSION_SUB},
    teaching{.id = lesson, .group = QuestRepeatType::MISSION_SUB, .needsPlayer = true},
    taught{.id = lesson, .group = QuestRepeatType::MISSION_SUB, .isDone = true, .needsPlayer = true};

// The hero stands in the town, and has nothing to do but the main quest.
HeroNow InTown(const HeroNow::Quest& quest = open) {
  return {.quests = {quest}};
}

// Returns what the hero starts within that time.
std::optional<Errand> Starts(Errands& errands, const HeroNow& now, double seconds = 30) {
  // Time passes in beats of a tenth of a second, so the default of 30 seconds makes about 300
  // calls. The first errand ends the run, and the rest of the time isn't spent.
  constexpr double beat = 0.1;
  for (; seconds > 0; seconds -= beat) {
    if (const auto started = errands.Next(now, beat)) return started;
  }
  return {};
}

struct Case {
  const char* name;
  // This is a plain function pointer, so the lambdas in the table can't capture anything. What
  // they need has to be a constant of this file.
  void (*before)(Errands&);
  HeroNow now;
  // Empty means that nothing starts within the 30 seconds of Starts. Something may still come
  // later: further down, hints are awaited for 60 seconds.
  std::optional<Errand> starts;
};

constexpr auto nothing = [](Errands&) {};
constexpr auto goesOn = [](Errands& errands) { errands.GoOn(); };
constexpr auto stopped = [](Errands& errands) { errands.WalkStopped(story); };

// Many names go on from the name before them, so a row that is moved or put in between can lose
// its meaning. Neighbouring rows often differ in a single condition, which is the one that they
// test.
const Case cases[] = {
    {"without a plan he stays", nothing, InTown(), {}},
    {"the next quest follows the last one", goesOn, InTown(), Errand{NextQuest, story}},
    {"a lesson isn't the next quest", goesOn, {.quests = {teaching}}, {}},
    {"of the group of the last one",
     [](Errands& errands) { errands.GoOn(QuestRepeatType::MISSION_SUB); },
     {.quests = {open, sideQuest}},
     Errand{NextQuest, side}},
    {"he first hands in what the NPC beside him rewards",
     goesOn,
     {.quests = {open, {.id = side, .isDone = true, .isNpcBeside = true}}},
     Errand{NextQuest, side}},
    {"the next quest asks nothing while the player fights by hand",
     goesOn,
     {.quests = {{.id = story, .takesScreen = true}}, .isInFight = true, .hasInput = true},
     {}},
    {"nor while he taps his way through the menu",
     goesOn,
     {.quests = {{.id = story, .takesScreen = true}}, .hasInput = true},
     {}},
    {"he hands in the main quest", nothing, InTown(done), Errand{HandIn, story}},
    {"not while the player has him on AUTO",
     goesOn,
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
    {"a newcomer without automatic quests gets a hint",
     nothing,
     {.quests = {done}, .goesOn = false, .isNewcomer = true},
     Errand{Hint, story}},
    {"a grown hero doesn't", nothing, {.quests = {done}, .goesOn = false}, {}},
    {"he walks on after a window has stopped him",
     stopped,
     {.quests = {open}, .followed = story},
     Errand{WalkOn, story}},
    {"but not once the player has taken the stick", stopped, InTown(), {}},
    {"nor between two blows",
     stopped,
     {.quests = {open}, .followed = story, .isInFight = true, .hasInput = true},
     {}},
    {"he leaves a fight for the very quest that the player has tapped, also for a lesson",
     [](Errands& errands) { errands.RefusedByFight(taught); },
     {.quests = {open, sideQuest, taught}},
     Errand{NextQuest, lesson}},
    {"he goes on once the stage's quest is done", [](Errands& errands) { errands.GoesToStage(story); },
     InTown(done), Errand{NextQuest, story}},
    {"but not if he has lost there", [](Errands& errands) { errands.GoesToStage(story); }, InTown(), {}},
    {"the player's tap replaces the plan",
     [](Errands& errands) {
       // The plan comes first, so that there is something for the tap to replace. The other way
       // round, GoOn would make a new plan after it.
       errands.GoOn();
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
    // Each case starts with a fresh object, so no offer or hint of an earlier row is remembered.
    Errands errands;
    given.before(errands);
    EXPECT_EQ(Starts(errands, given.now), given.starts) << given.name;
  }
}

TEST(Errands, OfferADoneQuestOnceAndThenSayWhyTheHeroStands) {
  Errands errands;
  EXPECT_EQ(Starts(errands, InTown(done)), (Errand{HandIn, story}));
  // The time adds up over the calls: the offer comes at once or soon, the next 30 seconds stay
  // quiet, and the hint falls into the 30 after them.
  EXPECT_FALSE(Starts(errands, InTown(done))) << "the player has closed its window";
  EXPECT_EQ(Starts(errands, InTown(done)), (Errand{Hint, story}));
  EXPECT_FALSE(Starts(errands, InTown(done), 600)) << "once is enough";
  // A fall takes back that the quest has been offered, so the same snapshot leads to the same
  // errand again.
  errands.Fell();
  EXPECT_EQ(Starts(errands, InTown(done)), (Errand{HandIn, story})) << "he had fallen on the way";
}

TEST(Errands, SayOnlyOnceWhyTheHeroStandsWhateverIsPlanned) {
  Errands lost, taught;
  lost.GoesToStage(story);
  taught.GoOn();
  // The pairs hold pointers, because the objects have to keep what they remember from one call to
  // the next.
  for (const auto& [errands, now] : {std::pair(&lost, InTown()), {&taught, InTown(teaching)}}) {
    EXPECT_EQ(Starts(*errands, now, 60), (Errand{Hint, now.quests[0].id}));
    EXPECT_FALSE(Starts(*errands, now, 600));
    // Entering a scene makes the hint possible again, even though nothing in the snapshot has
    // changed.
    errands->EnteredScene(now);
    EXPECT_TRUE(Starts(*errands, now, 60)) << "he has been away";
  }
}

TEST(Errands, SayOnceThatTheHeroHuntsForNothing) {
  HeroNow now = InTown(teaching);
  now.isOnAuto = now.isWalking = now.isInField = true; // to the next monster
  Errands errands;
  EXPECT_EQ(Starts(errands, now, 60), (Errand{Hint, lesson}));
  EXPECT_FALSE(Starts(errands, now, 600));
  // Each of the two flags is enough by itself to silence the hint: the player has chosen AUTO
  // himself, or the hero is in a castle. The rest of the snapshot is the one that has just led to
  // it.
  for (const auto wanted : {&HeroNow::isOnPlayersAuto, &HeroNow::isInCastle}) {
    HeroNow chosen = now;
    chosen.*wanted = true;
    Errands others;
    EXPECT_FALSE(Starts(others, chosen, 600));
  }
}

TEST(Errands, AskInACastleOnceWhetherTheHeroLeavesIt) {
  // The NPC of this quest is in another place, so handing it in means leaving the castle, which
  // the player is asked about first.
  const HeroNow::Quest elsewhere{
      .id = story, .isDone = true, .isNpcHere = false, .takesScreen = true, .asksPlayer = true};
  const HeroNow now{
      .quests = {elsewhere, {.id = side, .isDone = true, .takesScreen = true, .asksPlayer = true}},
      .isInCastle = true};
  Errands errands;
  EXPECT_EQ(Starts(errands, now), (Errand{HandIn, story}));
  // Elsewhere a fall brings the offer back. Here neither the fall nor a new plan may repeat a
  // question that has been answered.
  errands.Fell();
  errands.GoOn();
  EXPECT_EQ(Starts(errands, now, 600), (Errand{Hint, story})) << "the player has said no";
  EXPECT_FALSE(Starts(errands, now, 600));
  errands.EnteredScene(now);
  EXPECT_EQ(Starts(errands, now), (Errand{HandIn, side})) << "in the next castle, he is asked again";

  Errands leaving;
  leaving.GoOn();
  const HeroNow inCastle{.quests = {{.id = story, .takesScreen = true, .asksPlayer = true}},
                         .isInCastle = true};
  EXPECT_EQ(Starts(leaving, inCastle), (Errand{NextQuest, story}));
  EXPECT_FALSE(Starts(leaving, inCastle));
  // The plan outlives the change of scene: GoOn isn't called again, and yet the next quest starts.
  leaving.EnteredScene(InTown());
  EXPECT_EQ(Starts(leaving, InTown()), (Errand{NextQuest, story})) << "the player has said yes";
}

TEST(Errands, LeadTheHeroToSafetyBeforeAQuestion) {
  HeroNow now = InTown({.id = story, .takesScreen = true, .asksPlayer = true});
  now.isInDanger = true;
  Errands errands;
  errands.GoOn();
  // The same plan is answered three times: he walks to safety while in danger, keeps walking when
  // the danger ends under way, and gets the question only once he stands still.
  EXPECT_EQ(Starts(errands, now), (Errand{GoToSafety, story}));
  now.isWalking = true;
  now.isInDanger = false;
  EXPECT_EQ(Starts(errands, now), (Errand{GoToSafety, story})) << "he has only reached its edge";
  now.isWalking = false;
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, story}));
}

TEST(Errands, SetOutForAJobAsForOtherQuests) {
  HeroNow now{.quests = {{.id = side, .group = QuestRepeatType::SCROLL_SINGLE, .isDone = true}, open}};
  Errands errands;
  errands.GoOn(QuestRepeatType::SCROLL_SINGLE);
  // Handing in doesn't use up the plan. After the job has been replaced by the next one, that one
  // starts without another GoOn.
  EXPECT_EQ(Starts(errands, now), (Errand{HandIn, side}));
  EXPECT_FALSE(errands.HasJustSetOut(side)) << "he hands it in where he is";
  now.quests[0] = {.id = side + 1, .group = QuestRepeatType::SCROLL_SINGLE};
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, side + 1}));
  EXPECT_TRUE(errands.HasJustSetOut(side + 1)) << "a late tap would stop him";

  HeroNow hunting = now;
  hunting.isOnAuto = true;
  hunting.followed = side + 1;
  // Up to three seconds of hunting pass, and what is started in them doesn't matter. They end the
  // time in which a tap is taken for a late one.
  for (int second = 0; second < 3; ++second) Starts(errands, hunting, 1);
  EXPECT_FALSE(errands.HasJustSetOut(side + 1)) << "the player couldn't stop him";
  EXPECT_EQ(Starts(errands, now), (Errand{NextQuest, side + 1})) << "he has fallen, and stands again";
}

TEST(Errands, HandInAQuestAgainThatComesAgain) {
  HeroNow now{.quests = {{.id = side, .group = QuestRepeatType::SCROLL_SINGLE}}};
  Errands errands;
  for (int i = 0; i < 2; ++i) {
    // The 30 seconds in which the quest isn't done are what allows a second offer. A quest that
    // simply stays done is offered once.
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
  // The empty snapshot stands for the scene where he signs in. Only the second entry is a move by
  // the player, which is why signedIn, with one entry, behaves differently.
  onFoot.EnteredScene({});
  onFoot.EnteredScene(field);
  EXPECT_FALSE(Starts(onFoot, field));
  onFoot.EnteredScene(InTown(done));
  EXPECT_EQ(Starts(onFoot, InTown(done)), (Errand{HandIn, story})) << "back with the quest's NPC";

  byTicket.SentElsewhere(field);
  EXPECT_FALSE(Starts(byTicket, field));
  // The old quest still has its NPC elsewhere and goes on waiting. The new one, 11006, was done
  // after the ticket and may be handed in.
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
    // This one beat lets the object see that the screen is taken. Without it there would be no
    // talk after which to wait.
    errands.Next(now, 0.1);
    errands.GoOn();
    now.isScreenTaken = false;
    now.isReady = true;
    // After a talk, a quest that takes the screen starts between 3.5 and 6.5 seconds later. One
    // that only makes him walk starts within the first 3.5.
    EXPECT_EQ(!Starts(errands, now, 3.5), waits) << "a walk takes no screen";
    if (waits) EXPECT_TRUE(Starts(errands, now, 3));
  }
}

} // namespace
