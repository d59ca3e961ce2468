#include "ui/hub/opening.h"

#include <algorithm>

#include "engine/base/game_time.h"
#include "engine/host/absence.h"

namespace {

constexpr double secondsOfTap = 3; // an answer from the server may come between a tap and its window
constexpr double secondsToAnswer = 60, secondsIfIgnored = 15;

} // namespace

Opening::Opening() : openedAt(Time().unscaledTime), cameByItself(SecondsUntouched() > secondsOfTap) {}

Opening Opening::ByItself() {
  Opening opening;
  opening.cameByItself = true;
  return opening;
}

double Opening::SecondsLeft() const {
  if (!cameByItself) return secondsToAnswer;
  const double seconds = LeavesUnanswered() ? secondsIfIgnored : secondsToAnswer;
  return seconds - std::min(SecondsUntouched(), Time().unscaledTime - openedAt);
}
