#include "world/hero/errands.h"

#include <algorithm>
#include <utility>

namespace {

using QuestNow = HeroNow::Quest;

const QuestNow* Find(const HeroNow& now, std::int32_t id) {
  const auto found = std::ranges::find(now.quests, id, &QuestNow::id);
  return found == now.quests.end() ? nullptr : &*found;
}

// Returns the first quest that passes the test, or null.
template <class Test>
const QuestNow* First(const HeroNow& now, const Test& test) {
  const auto found = std::ranges::find_if(now.quests, test);
  return found == now.quests.end() ? nullptr : &*found;
}

// Returns true for a job on a scroll, which is handed in on the spot.
bool IsJob(const QuestNow* quest) {
  return quest &&
         (quest->group == QuestRepeatType::SCROLL_SINGLE || quest->group == QuestRepeatType::SCROLL_PARTY);
}

// Returns true if the hero has another goal than this quest.
bool IsSentElsewhere(const HeroNow& now, std::int32_t quest) {
  return now.goesToPlace || (now.followed != 0 && now.followed != quest);
}

// Returns the seconds for which the hero has to be free before he starts.
double RestBefore(const Errands::Errand& errand, const HeroNow& now, bool huntsMeanwhile) {
  constexpr double forBanner = 1.5, toLook = 0.8, toHint = 12, toSayWhy = 45;
  constexpr double afterHunt = 5, afterTask = 1; // a fight by hand has pauses
  constexpr double beforeHunt = 6;
  constexpr double beforeAnotherGoal = 10; // the player may still want what he has tapped
  const QuestNow* quest = Find(now, errand.quest);
  switch (errand.kind) {
    using enum Errands::Kind;
    case OfferFightLesson:
      return forBanner;
    case Hint: // a player who comes back reads at once which quest waits
      return huntsMeanwhile ? toLook : now.isPlayerAway ? beforeHunt : now.goesOn ? toSayWhy : toHint;
    case Hunt: // only once the hero has tried his other quests
      return huntsMeanwhile ? toLook : beforeHunt;
    case NextQuest:
      return IsSentElsewhere(now, errand.quest) ? beforeAnotherGoal : toLook;
    case HandIn:
      return IsJob(quest)                         ? afterTask
             : IsSentElsewhere(now, errand.quest) ? beforeAnotherGoal
             : quest && quest->isHunt             ? afterHunt
                                                  : afterTask;
    default:
      return toLook;
  }
}

} // namespace

std::optional<Errands::Errand> Errands::Next(const HeroNow& now, double seconds) {
  newsSeconds = now.hasNews ? newsSeconds + seconds : 0;
  peace = now.isScreenTaken ? 0 : peace + seconds;
  sinceSetOut += seconds;
  sinceInput = now.hasInput ? 0 : sinceInput + seconds;
  const bool fights =
      now.isInFight && !now.isPlayerAway; // weak monsters may hit an absent player's hero for ever
  const bool isUnderWay = (now.isWalking || now.isOnAuto || fights) && !huntsMeanwhile;
  if (isUnderWay || (huntsMeanwhile && now.isPlayerAway)) hasToldWhy = false;
  if (now.leavesUnanswered) hasAskedToLeave = false; // nobody has said no
  FollowHunt(now, seconds);
  NoteAnswer(now);
  if (!now.isReady) {
    rested = 0;
    return {};
  }
  UpdatePlan(now);
  TryAgain(now, seconds);
  const auto due = Due(now);
  if (due != awaited) rested = 0;
  awaited = due;
  if (!due) return {};
  rested = IsFreeFor(*due, now) ? rested + seconds : 0;
  if (rested < RestBefore(*due, now, huntsMeanwhile)) return {};
  Start(*due, now);
  return due;
}

// Follows whether the player has left the hero on AUTO. A glance at the game, a window, a fall, a warp or the
// end of a quest doesn't change that.
void Errands::FollowHunt(const HeroNow& now, double seconds) {
  constexpr double secondsToObey = 20; // the hero is still on AUTO while he waits for an answer or a warp
  constexpr double longestGlance = 120;
  constexpr double secondsToLeadAway = 5; // a single step also takes the hero off AUTO
  sinceCommand = now.isLeaving ? 0 : sinceCommand + seconds;
  if (now.isOnAuto && sinceCommand > secondsToObey) isLeftHunting = true;
  const bool stands = !now.isOnAuto && !now.isWalking;
  secondsWatched = stands && !now.isPlayerAway ? secondsWatched + seconds : 0;
  // On automatic quests, the hero has to go on with a quest.
  const bool staysForPlayer = secondsWatched > longestGlance && !now.goesOn;
  if (now.isOnAuto)
    secondsSteered = 0;
  else if (now.isSteered)
    secondsSteered += seconds;
  if (staysForPlayer || secondsSteered > secondsToLeadAway) isLeftHunting = false;
}

// Notes that the player has closed the question or page that the last quest has opened. It would open again
// after each minute in which he touches nothing.
void Errands::NoteAnswer(const HeroNow& now) {
  constexpr double secondsToOpen = 5; // a page that opens later is another one
  const bool isOpen = asked != 0 && now.isScreenTaken && (isAsking || sinceSetOut < secondsToOpen);
  const bool wasOpen = std::exchange(isAsking, isOpen);
  if (!wasOpen || isAsking) return;
  if (!now.leavesUnanswered) declined.insert(asked);
  asked = 0;
}

// Follows what has become of the hero without an event.
void Errands::UpdatePlan(const HeroNow& now) {
  std::erase_if(leftToPlayer, [&now](std::int32_t id) { // a job on a scroll may come again
    const QuestNow* left = Find(now, id);
    return !left || !left->isDone;
  });
  const QuestNow* quest = Find(now, planned); // null if the hero has been rewarded already
  if (plan == Plan::AfterStage && (!quest || quest->isDone)) GoOnWith(QuestRepeatType::MISSION_MAIN);
  if (plan == Plan::WalkOn && planned != 0 && !quest) GoOnWith(QuestRepeatType::MISSION_MAIN);
  const bool walksOn = plan == Plan::WalkOn && (now.isWalking || now.isOnAuto);
  if (walksOn || (!now.goesOn && plan != Plan::AfterStage)) Forget();
}

// While the player is away, nobody hands in what the hero has left to him, or taps a quest again that was
// refused. So the hero tries both again from time to time.
void Errands::TryAgain(const HeroNow& now, double seconds) {
  constexpr double secondsBetweenTries = 300;
  untilNextTry = now.isPlayerAway ? untilNextTry - seconds : 0;
  if (!now.isPlayerAway || !now.goesOn || untilNextTry > 0) return;
  untilNextTry = secondsBetweenTries;
  leftToPlayer.clear();
  GoOn();
}

// Returns the first row of the table that is due.
std::optional<Errands::Errand> Errands::Due(const HeroNow& now) const {
  using enum Kind;
  const std::optional<Errand> hunt = now.mayHunt ? std::optional(Errand{Hunt}) : std::nullopt;
  const auto isOffered = [&](const QuestNow& quest) {
    return quest.isDone && !leftToPlayer.contains(quest.id) && MayBegin(quest, now);
  };
  const QuestNow* job = First(now, [&](const QuestNow& quest) { return IsJob(&quest) && isOffered(quest); });
  if (job && now.goesOn) return Errand{HandIn, job->id};
  if (now.awaitsBoss) return hunt;
  if (now.needsFightLesson) return Errand{OfferFightLesson};
  const QuestNow* thanked =
      First(now, [&](const QuestNow& quest) { return quest.awaitsThanks && isOffered(quest); });
  if (thanked && now.followed == 0 && !now.goesToPlace) return Errand{Thanks, thanked->id};
  if (plan == Plan::WalkOn) return Errand{WalkOn, planned};
  if (now.goesOn && plan == Plan::NextQuest) {
    const QuestNow* owed =
        First(now, [&](const QuestNow& quest) { return quest.isNpcBeside && isOffered(quest); });
    if (const QuestNow* next = owed ? owed : NextOf(now)) return Errand{NextQuest, next->id};
  }
  const QuestNow* done = First(now, [&](const QuestNow& quest) {
    return isOffered(quest) &&
           (quest.group == QuestRepeatType::MISSION_MAIN || quest.id == setOutFor || IsJob(&quest));
  });
  if (done && now.goesOn) return Errand{HandIn, done->id};
  if ((!now.goesOn || now.quests.empty()) && isLeftHunting && now.isPlayerAway) return hunt;
  if (done && now.isNewcomer) return Errand{Hint, done->id};
  if (!now.goesOn || now.quests.empty()) return {};
  // First names the quest that waits, because the player may be watching.
  if (now.isPlayerAway && (hasToldWhy || huntsMeanwhile)) return HasToStay(now) ? std::nullopt : hunt;
  if (hasToldWhy) return {};
  return Errand{Hint, now.quests.front().id}; // says why the hero stands
}

// Returns the first quest of the planned group, or of any group if there is none. Returns null if only the
// player begins the others, or if he has closed the window in which he could have handed it in.
const QuestNow* Errands::NextOf(const HeroNow& now) const {
  const auto isPossible = [&](const QuestNow& quest) { return !quest.needsPlayer && MayBegin(quest, now); };
  const QuestNow* next =
      First(now, [&](const QuestNow& quest) { return isPossible(quest) && quest.group == nextGroup; });
  if (!next) next = First(now, isPossible);
  return next && next->isDone && leftToPlayer.contains(next->id) ? nullptr : next;
}

bool Errands::IsFreeFor(const Errand& errand, const HeroNow& now) const {
  using enum Kind;
  constexpr double secondsToRead = 8; // longest time for which the hero waits for banners
  constexpr double secondsToFight = 6; // after this time without input, the player isn't fighting
  constexpr double secondsBetweenTalks = 4; // in which the player can touch something before the next talk
  constexpr double secondsToNextTap = 3; // while he taps his way through buttons, a talk would take his tap
  const QuestNow* quest = Find(now, errand.quest);
  if (errand.kind == HandIn && IsJob(quest)) return true;
  if (now.isOnPlayersAuto) return false;
  const bool hasRead = now.showsQuests && (!now.hasNews || newsSeconds > secondsToRead);
  // A hero who is only being hit has to leave, or he stands there until he dies.
  const bool fightsByHand = now.isInFight && sinceInput < secondsToFight;
  const bool isBusy = ((now.isWalking || now.isOnAuto) && !huntsMeanwhile) || now.isSteered || fightsByHand;
  const bool isTapping = sinceInput < secondsToNextTap;
  const bool mayTakeScreen = HasLeftInPeace() && !fightsByHand && !isTapping;
  switch (errand.kind) {
    case OfferFightLesson:
    case Thanks:
      return hasRead && HasLeftInPeace() && !isTapping;
    case WalkOn:
      return true;
    case NextQuest: // leaves a fight, too, or the hero would stand among monsters until he dies
      return hasRead &&
             (!quest || !quest->takesScreen ||
              (peace > secondsBetweenTalks && !fightsByHand && !isTapping)) &&
             !(isBusy && IsSentElsewhere(now, errand.quest));
    case HandIn: { // only in a pause, unless he hunts for nothing but the level that the quest asks for
      const bool huntsForLevel = quest && !quest->isHunt && now.isOnAuto && now.followed == quest->id;
      return (!isBusy || huntsForLevel) && (!quest || !quest->takesScreen || mayTakeScreen);
    }
    case Hint: // also shown during a fight, if the player comes back
      return !isBusy || huntsMeanwhile;
    case Hunt: // a strong hero on AUTO walks from one monster to the next nearly all the time
      return !isBusy && (!now.isWalking || now.isOnAuto);
    default:
      return !isBusy;
  }
}

void Errands::Start(const Errand& errand, const HeroNow& now) {
  using enum Kind;
  awaited.reset();
  rested = 0;
  const QuestNow* quest = Find(now, errand.quest);
  if (quest && quest->asksPlayer && errand.kind == NextQuest) {
    constexpr double secondsToOpen = 5;
    untilNextTry = std::min(untilNextTry, secondsToOpen); // if nobody answers, the hero goes on with others
    asked = quest->id;
  }
  const bool asks = quest && quest->asksPlayer && errand.kind != Hint;
  if (asks && now.isLedToCastle) hasAskedToLeave = true;
  hasToldWhy = errand.kind == Hint;
  if (errand.kind != Hint) huntsMeanwhile = errand.kind == Hunt;
  // The next quest stays planned while the hero first hands in others to the NPC beside him.
  const Plan planAfterwards = errand.kind == NextQuest && quest != NextOf(now) ? plan : Plan::Nothing;
  if (quest && quest->isDone) leftToPlayer.insert(quest->id); // the hero offers it once
  if (errand.kind == OfferFightLesson || errand.kind == Thanks || errand.kind == Hint ||
      errand.kind == Hunt || IsJob(quest))
    return;
  SetOut(errand.quest);
  plan = planAfterwards;
}

// Returns false if the quest begins with a question that the player has left unanswered, or to which he has
// said no in this scene.
bool Errands::MayBegin(const QuestNow& quest, const HeroNow& now) const {
  return !quest.asksPlayer || !(now.leavesUnanswered || HasToStay(now) || declined.contains(quest.id));
}

// Returns true if the player has said no when he was asked whether the hero leaves the castle. His answer
// holds until the hero has left, or until the player has touched nothing for longer than a siege lasts.
bool Errands::HasToStay(const HeroNow& now) const {
  constexpr double longestStay = 600; // seconds
  return hasAskedToLeave && now.isLedToCastle && sinceInput < longestStay;
}

void Errands::GoOnWith(QuestRepeatType group) {
  plan = Plan::NextQuest;
  nextGroup = group;
}

void Errands::GoOnIfNothingPlanned(QuestRepeatType group) {
  if (plan == Plan::Nothing || plan == Plan::AfterStage) GoOnWith(group);
}

void Errands::GoOn() {
  GoOnIfNothingPlanned(QuestRepeatType::MISSION_MAIN);
}

void Errands::HandedIn(QuestRepeatType group) {
  declined.clear();
  GoOnIfNothingPlanned(group);
}

void Errands::Refused() {
  Forget();
}

void Errands::WalkStopped(std::int32_t quest) {
  if (plan == Plan::AfterStage) return;
  plan = Plan::WalkOn;
  planned = quest;
}

void Errands::GoesToStage(std::int32_t quest) {
  EndHunt();
  plan = Plan::AfterStage;
  planned = quest;
}

void Errands::Tapped(const QuestNow& quest) {
  EndHunt();
  declined.clear();
  Forget();
  if (quest.isDone) leftToPlayer.insert(quest.id);
}

void Errands::PressedAuto(bool isOn) {
  EndHunt();
  isLeftHunting = isOn;
  if (isOn) Forget();
}

void Errands::EndHunt() {
  huntsMeanwhile = isLeftHunting = false;
  sinceCommand = 0;
}

void Errands::SentElsewhere(const HeroNow& now) {
  EndHunt();
  Forget();
  for (const QuestNow& quest : now.quests) {
    if (quest.isDone) leftToPlayer.insert(quest.id);
  }
}

// A hero without a quest as his goal has been led to a field by the player, so he stays there. The first
// scene after the choice of a hero is no such field.
void Errands::EnteredScene(const HeroNow& now) {
  peace = 0;
  hasToldWhy = hasAskedToLeave = false;
  declined.clear();
  const bool wasLedHere = std::exchange(hasSeenScene, true) && now.isInField && now.followed == 0;
  for (const QuestNow& quest : now.quests) {
    if (quest.isNpcHere)
      leftToPlayer.erase(quest.id);
    else if (wasLedHere && quest.isDone)
      leftToPlayer.insert(quest.id);
  }
}

void Errands::SetOut(std::int32_t quest) {
  Forget();
  setOutFor = quest;
  sinceSetOut = 0;
}

void Errands::Fell() {
  leftToPlayer.clear();
}

bool Errands::HasJustSetOut(std::int32_t quest) const {
  constexpr double secondsOfLateTaps = 1.5;
  return quest == setOutFor && sinceSetOut < secondsOfLateTaps;
}

bool Errands::HasLeftInPeace() const {
  constexpr double secondsOfPeace = 10;
  return peace > secondsOfPeace;
}
