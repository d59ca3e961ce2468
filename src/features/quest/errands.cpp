#include "features/quest/errands.h"

#include <algorithm>
#include <utility>

namespace {

const HeroNow::Quest* FindIn(const HeroNow& now, std::int32_t id) {
  const auto found = std::ranges::find(now.quests, id, &HeroNow::Quest::id);
  return found == now.quests.end() ? nullptr : &*found;
}

// Returns the first quest that passes the test, or null.
template <class Test>
const HeroNow::Quest* FirstIn(const HeroNow& now, const Test& test) {
  const auto found = std::ranges::find_if(now.quests, test);
  return found == now.quests.end() ? nullptr : &*found;
}

// Returns the seconds for which the hero has to be free before he starts.
double RestBefore(const Errands::Errand& errand, const HeroNow& now) {
  using Kind = Errands::Kind;
  constexpr double forBanner = 1.5, toLook = 0.8, toHint = 12;
  constexpr double afterHunt = 5, afterTask = 1; // a fight by hand has pauses
  const HeroNow::Quest* quest = FindIn(now, errand.quest);
  switch (errand.kind) {
    case Kind::OfferFightLesson:
      return forBanner;
    case Kind::Hint:
      return toHint;
    case Kind::HandIn:
      return quest && quest->isHunt ? afterHunt : afterTask;
    default:
      return toLook;
  }
}

} // namespace

std::optional<Errands::Errand> Errands::Next(const HeroNow& now, double seconds) {
  newsSeconds = now.hasNews ? newsSeconds + seconds : 0;
  peace = now.isScreenTaken ? 0 : peace + seconds;
  sinceSetOut += seconds;
  if (!now.isReady) {
    rested = 0;
    return {};
  }
  const HeroNow::Quest* played = FindIn(now, planned); // null if the hero has been rewarded already
  if ((plan == Plan::AfterStage && (!played || played->isDone)) || (plan == Plan::WalkOn && !played))
    GoOnWith(QuestRepeatType::MISSION_MAIN);
  const auto due = Due(now);
  if (due != awaited) rested = 0;
  awaited = due;
  if (!due) return {};
  rested = IsFreeFor(*due, now) ? rested + seconds : 0;
  if (rested < RestBefore(*due, now)) return {};
  Start(*due, now);
  return due;
}

// Returns the first row of the table that is due.
std::optional<Errands::Errand> Errands::Due(const HeroNow& now) const {
  if (now.needsFightLesson) return Errand{Kind::OfferFightLesson};
  const HeroNow::Quest* thanked = FirstIn(now, [this](const HeroNow::Quest& quest) {
    return quest.awaitsThanks && !leftToPlayer.contains(quest.id);
  });
  if (thanked && now.followed == 0 && !now.goesToPlace) return Errand{Kind::Thanks, thanked->id};
  if (now.goesOn && plan == Plan::WalkOn) return Errand{Kind::WalkOn, planned};
  if (now.goesOn && plan == Plan::NextQuest) {
    const HeroNow::Quest* owed = FirstIn(now, [this](const HeroNow::Quest& quest) {
      return quest.isDone && quest.isNpcBeside && !leftToPlayer.contains(quest.id);
    });
    if (const HeroNow::Quest* next = owed ? owed : NextOf(now)) return Errand{Kind::NextQuest, next->id};
  }
  const HeroNow::Quest* done = FirstIn(now, [this](const HeroNow::Quest& quest) {
    return quest.isDone && !leftToPlayer.contains(quest.id) &&
           (quest.group == QuestRepeatType::MISSION_MAIN || quest.id == setOutFor);
  });
  if (!done || !(now.goesOn || now.isNewcomer)) return {};
  return Errand{now.goesOn ? Kind::HandIn : Kind::Hint, done->id};
}

// Returns the first quest of the planned group, or of any group if there is none. Returns null if there are
// only lessons, which begin in a way of their own.
const HeroNow::Quest* Errands::NextOf(const HeroNow& now) const {
  const HeroNow::Quest* next = FirstIn(
      now, [this](const HeroNow::Quest& quest) { return !quest.isLesson && quest.group == nextGroup; });
  return next ? next : FirstIn(now, [](const HeroNow::Quest& quest) { return !quest.isLesson; });
}

bool Errands::IsFreeFor(const Errand& errand, const HeroNow& now) const {
  constexpr double secondsToRead = 8; // longest time for which the next quest waits for banners
  constexpr double secondsOfPeace = 10; // between two things that take the screen
  if (now.isOnPlayersAuto) return false;
  const bool isSentElsewhere = now.goesToPlace || (now.followed != 0 && now.followed != errand.quest);
  switch (errand.kind) {
    case Kind::OfferFightLesson:
    case Kind::Thanks:
      return !now.hasNews && peace > secondsOfPeace;
    case Kind::WalkOn:
      return !now.isWalking;
    case Kind::NextQuest:
      return (!now.hasNews || newsSeconds > secondsToRead) && !isSentElsewhere;
    default: // the hero only leaves in a pause
      return !isSentElsewhere && !now.isWalking && !now.isOnAuto && !now.isSteered;
  }
}

void Errands::Start(const Errand& errand, const HeroNow& now) {
  awaited.reset();
  rested = 0;
  const HeroNow::Quest* quest = FindIn(now, errand.quest);
  if (quest && quest->isDone) leftToPlayer.insert(quest->id); // the hero offers it once
  if (errand.kind == Kind::OfferFightLesson || errand.kind == Kind::Thanks || errand.kind == Kind::Hint)
    return;
  setOutFor = errand.quest;
  sinceSetOut = 0;
  // The next quest stays planned while the hero first hands in others to the NPC beside him.
  const HeroNow::Quest* next = errand.kind == Kind::NextQuest ? NextOf(now) : quest;
  if (next == quest) Forget();
}

void Errands::GoOnWith(QuestRepeatType group) {
  plan = Plan::NextQuest;
  nextGroup = group;
}

void Errands::GoOnIfNothingPlanned(QuestRepeatType group) {
  if (plan == Plan::Nothing || plan == Plan::AfterStage) GoOnWith(group);
}

void Errands::SwitchedOn() {
  GoOnIfNothingPlanned(QuestRepeatType::MISSION_MAIN);
}

void Errands::SwitchedOff() {
  if (plan != Plan::AfterStage) Forget();
}

void Errands::HandedIn(QuestRepeatType group) {
  GoOnIfNothingPlanned(group);
}

void Errands::HandInRefused() {
  Forget();
}

void Errands::LessonOver() {
  GoOnIfNothingPlanned(QuestRepeatType::MISSION_MAIN);
}

void Errands::WalkStopped(std::int32_t quest) {
  if (plan == Plan::AfterStage) return;
  plan = Plan::WalkOn;
  planned = quest;
}

void Errands::GoesToStage(std::int32_t quest) {
  plan = Plan::AfterStage;
  planned = quest;
}

void Errands::Tapped(const HeroNow::Quest& quest) {
  Forget();
  if (quest.isDone) leftToPlayer.insert(quest.id);
}

void Errands::PressedAuto() {
  Forget();
}

void Errands::SentElsewhere(const HeroNow& now) {
  Forget();
  for (const HeroNow::Quest& quest : now.quests) {
    if (quest.isDone) leftToPlayer.insert(quest.id);
  }
}

// A hero without a quest as his goal has been led to a field by the player, so he stays there. The first
// scene after the choice of a hero is no such field.
void Errands::EnteredScene(const HeroNow& now) {
  const bool wasLedHere = std::exchange(hasSeenScene, true) && now.isInField && now.followed == 0;
  for (const HeroNow::Quest& quest : now.quests) {
    if (quest.isNpcHere)
      leftToPlayer.erase(quest.id);
    else if (wasLedHere && quest.isDone)
      leftToPlayer.insert(quest.id);
  }
}

void Errands::Fell() {
  leftToPlayer.clear();
}

bool Errands::HasJustSetOut(std::int32_t quest) const {
  constexpr double secondsOfLateTaps = 1.5;
  return quest == setOutFor && sinceSetOut < secondsOfLateTaps;
}
