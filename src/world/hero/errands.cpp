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

// Returns true if the hero is on AUTO only because nothing has ended it, as after his last job on a scroll.
// Returns false in castles, because the player may have chosen to stay there.
bool HuntsForNothing(const HeroNow& now) {
  return now.isOnAuto && !now.isOnPlayersAuto && now.followed == 0 && !now.isInCastle;
}

// Returns the seconds for which the hero has to be free before he starts.
double RestBefore(const Errands::Errand& errand, const HeroNow& now) {
  constexpr double forBanner = 1.5, toLook = 0.8, toHint = 12, toSayWhy = 45;
  constexpr double afterHunt = 5, afterTask = 1; // a fight by hand has pauses
  constexpr double beforeAnotherGoal = 10; // the player may still want what he has tapped
  const QuestNow* quest = Find(now, errand.quest);
  switch (errand.kind) {
    using enum Errands::Kind;
    case OfferFightLesson:
      return forBanner;
    case Hint:
      return now.goesOn ? toSayWhy : toHint;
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
  attention.Update(now, seconds);
  sinceSetOut += seconds;
  withoutPrey = HuntsForNothing(now) && now.isPreyGone ? withoutPrey + seconds : 0;
  const bool isBusy = now.isWalking || now.isOnAuto || attention.FightsByHand();
  if (isBusy && !HuntsForNothing(now)) hasToldWhy = false;
  if (!now.isReady) {
    rested = 0;
    return {};
  }
  UpdatePlan(now);
  const auto due = Due(now);
  if (due != awaited) rested = 0;
  awaited = due;
  if (!due) return {};
  rested = IsFreeFor(*due, now) ? rested + seconds : 0;
  if (rested < RestBefore(*due, now)) return {};
  rested = 0;
  const QuestNow* quest = Find(now, due->quest);
  const bool asksPlayer = quest && quest->asksPlayer && due->kind != Kind::Hint;
  const bool needsPeace = asksPlayer || (quest && quest->isRefusedByFight && due->kind != Kind::Hint);
  // Monsters follow him over the edge of the safe zone, but not to its middle.
  isFleeing = needsPeace && (now.isInDanger || (isFleeing && now.isWalking));
  if (isFleeing) return Errand{Kind::GoToSafety, due->quest}; // the errand stays due
  Start(*due, now);
  if (asksPlayer && now.isInCastle) hasAskedToLeave = true;
  return due;
}

// Follows what has become of the hero without an event.
void Errands::UpdatePlan(const HeroNow& now) {
  std::erase_if(leftToPlayer, [&now](std::int32_t id) { // a job on a scroll may come again
    const QuestNow* left = Find(now, id);
    return !left || !left->isDone;
  });
  constexpr double secondsToNewPrey = 30;
  if (now.followed != 0) isSent = false; // a quest has replaced the order
  if (isSent && now.goesOn && withoutPrey > secondsToNewPrey) { // the player's order is over
    isSent = false;
    leftToPlayer.clear();
    GoOn();
  }
  const QuestNow* quest = Find(now, planned); // null if the hero has been rewarded already
  if (plan == Plan::AfterStage && (!quest || quest->isDone)) PlanNext(QuestRepeatType::MISSION_MAIN);
  if (plan == Plan::WalkOn && planned != 0 && !quest) PlanNext(QuestRepeatType::MISSION_MAIN);
  const bool hasGoal = now.followed != 0 || now.goesToPlace;
  const bool walksOn = plan == Plan::WalkOn && (now.isWalking || now.isOnAuto || !hasGoal);
  if (walksOn || (!now.goesOn && plan == Plan::NextQuest)) Forget();
}

// Returns the first row of the table that is due.
std::optional<Errands::Errand> Errands::Due(const HeroNow& now) const {
  using enum Kind;
  const auto isOffered = [this](const QuestNow& quest) { return IsOffered(quest); };
  const QuestNow* job = First(now, [&](const QuestNow& quest) { return IsJob(&quest) && isOffered(quest); });
  if (job && now.goesOn) return Errand{HandIn, job->id};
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
  if (done && now.isNewcomer) return Errand{Hint, done->id};
  if (!now.goesOn || hasToldWhy || now.quests.empty()) return {};
  return Errand{Hint, now.quests.front().id}; // says why the hero stands
}

// Returns true if the hero may hand in the quest by himself.
bool Errands::IsOffered(const QuestNow& quest) const {
  return quest.isDone && !leftToPlayer.contains(quest.id) && MayBegin(quest);
}

// Returns false if the quest would ask again whether the hero leaves the castle.
bool Errands::MayBegin(const QuestNow& quest) const {
  return !(quest.asksPlayer && hasAskedToLeave);
}

// Returns the planned quest, or else the first one of the planned group, or else of any group. Returns null
// if only the player begins the others, or if he has closed the window in which he could have handed it in.
const QuestNow* Errands::NextOf(const HeroNow& now) const {
  const auto isPossible = [this](const QuestNow& quest) { return !quest.needsPlayer && MayBegin(quest); };
  const QuestNow* next = Find(now, planned);
  if (!next || !MayBegin(*next))
    next = First(now, [&](const QuestNow& quest) { return isPossible(quest) && quest.group == nextGroup; });
  if (!next) next = First(now, isPossible);
  return next && next->isDone && leftToPlayer.contains(next->id) ? nullptr : next;
}

bool Errands::IsFreeFor(const Errand& errand, const HeroNow& now) const {
  using enum Kind;
  constexpr double secondsBetweenTalks = 4; // in which the player can touch something before the next talk
  const QuestNow* quest = Find(now, errand.quest);
  if (errand.kind == HandIn && IsJob(quest)) return true;
  if (now.isOnPlayersAuto) return false;
  const bool hasRead = now.showsQuests && attention.HasReadNews();
  const bool isBusy = now.isWalking || now.isOnAuto || now.isSteered || attention.FightsByHand();
  const bool takesScreen = quest && quest->takesScreen;
  switch (errand.kind) {
    case OfferFightLesson:
    case Thanks:
      return hasRead && attention.IsFree();
    case WalkOn:
      return !isBusy;
    case NextQuest: // leaves a fight, too, or the hero would stand among monsters until he dies
      return hasRead && (!takesScreen || attention.IsFree(secondsBetweenTalks)) &&
             !(isBusy && IsSentElsewhere(now, errand.quest));
    case HandIn: { // only in a pause, unless he is on AUTO and no quest needs that any more
      const bool isHuntOver =
          now.isOnAuto && (now.followed == 0 || (quest && now.followed == quest->id && !quest->mayHuntOn));
      return (!isBusy || isHuntOver) && (!takesScreen || attention.IsFree());
    }
    default:
      return !isBusy || HuntsForNothing(now);
  }
}

void Errands::Start(const Errand& errand, const HeroNow& now) {
  using enum Kind;
  awaited.reset();
  const QuestNow* quest = Find(now, errand.quest);
  hasToldWhy = errand.kind == Hint;
  // The next quest stays planned while the hero first hands in others to the NPC beside him, and until he has
  // left a castle for it. A job stays planned until it is done, because he may fall.
  const bool leavesCastle = quest && quest->asksPlayer && now.isInCastle;
  const bool isStillNext = errand.kind == NextQuest && (leavesCastle || IsJob(quest) || quest != NextOf(now));
  const Plan planAfterwards = isStillNext ? plan : Plan::Nothing;
  if (quest && quest->isDone) leftToPlayer.insert(quest->id); // the hero offers it once
  // The hero doesn't set out for a job that is done, or for one that he already follows.
  const bool staysAtJob = IsJob(quest) && (errand.kind == HandIn || now.followed == quest->id);
  if (errand.kind == OfferFightLesson || errand.kind == Thanks || errand.kind == Hint || staysAtJob) return;
  SetOut(errand.quest);
  plan = planAfterwards;
}

void Errands::PlanNext(QuestRepeatType group, std::int32_t quest) {
  plan = Plan::NextQuest;
  nextGroup = group;
  planned = quest;
}

void Errands::GoOn(QuestRepeatType group) {
  if (plan == Plan::Nothing || plan == Plan::AfterStage) PlanNext(group);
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

void Errands::Tapped(const QuestNow& quest) {
  Forget();
  if (quest.isDone) leftToPlayer.insert(quest.id);
}

void Errands::RefusedByFight(const QuestNow& quest) {
  hasAskedToLeave = false; // the player wants to leave, so ask again
  leftToPlayer.erase(quest.id);
  PlanNext(quest.group, quest.id);
}

void Errands::SentElsewhere(const HeroNow& now) {
  Forget();
  isSent = true;
  for (const QuestNow& quest : now.quests) {
    if (quest.isDone) leftToPlayer.insert(quest.id);
  }
}

// A hero without a quest as his goal has been led to a field by the player, so he stays there. The first
// scene after the choice of a hero is no such field.
void Errands::EnteredScene(const HeroNow& now) {
  attention.EnteredScene();
  hasToldWhy = hasAskedToLeave = false;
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
