#include "features/quest/tap_meaning.h"

namespace {

using Hero = QuestTap::Hero;
using Followed = QuestTap::Followed;

// Returns what the player's tap means to a hero who follows the quest and is on his way, or hunts for it.
TapMeaning MeaningUnderWay(const QuestTap& tap) {
  using enum TapMeaning;
  if (tap.hero == Hero::Walks || !tap.isDone) return Stop;
  return tap.mayHuntOn ? AskToReturn : Begin;
}

} // namespace

TapMeaning MeaningOf(const QuestTap& tap) {
  using enum TapMeaning;
  const bool isOnAuto = tap.hero == Hero::HuntsOnAuto;
  if (tap.hero == Hero::IsWarped) return Nothing;
  if (tap.hero == Hero::IsDead) return Stop;
  // If these taps ended AUTO, the hero would stand among the monsters.
  if (isOnAuto && tap.isDone && tap.isHandedInHere && !tap.mayHuntOn) return ShowReward;
  if (isOnAuto && tap.asksForLevel) return ShowQuest;
  // A hero who follows the quest but stands still has got stuck, so he sets out again.
  if (tap.followed == Followed::This && tap.hero != Hero::Stands) return MeaningUnderWay(tap);
  const bool isBusyOtherwise = tap.hero != Hero::Stands && tap.followed == Followed::None;
  return tap.isDone && tap.mayHuntOn && !tap.isAtReward && !isBusyOtherwise ? AskToHunt : Begin;
}
