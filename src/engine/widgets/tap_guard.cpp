/*
 * Discards clicks on an object for a short time after it has appeared unasked. Begin starts a
 * countdown, and OnFrame runs it down and forgets the clicks while the guard holds. The last tap
 * on an idle button is shared by all guards.
 */
#include "engine/widgets/tap_guard.h"

#include <algorithm>

#include "engine/base/game_time.h"
#include "engine/host/input.h"
#include "engine/scene/object.h"
#include "engine/widgets/forget_clicks.h"

COMPONENT(TapGuard);

void TapGuard::Describe(Kind<TapGuard>& kind) {
  kind.Member("isNeverAsked", &TapGuard::isNeverAsked);
}

void TapGuard::Begin() {
  constexpr float secondsToNotice = 0.5f;
  shownAt = Time().unscaledTime;
  secondsLeft = secondsToNotice;
}

bool TapGuard::Guards() const {
  constexpr double patience = 1; // seconds, since the client may have to ask the server first
  // An object shown at 10.0 counts as asked for by a tap at 9.2, but not by one at 8.5. The exact
  // comparison with `idleTap` works because TapOpensNothing copies the same value.
  const bool isAsked = !isNeverAsked && LastCommand() != idleTap && LastCommand() >= shownAt - patience;
  return isOn && secondsLeft > 0 && !isAsked;
}

bool TapGuard::Guards(const SceneObject& object) {
  const auto guard = object.GetAbove<TapGuard>();
  return guard && guard->Guards();
}

double TapGuard::ShownAt(const SceneObject& object) {
  const auto guard = object.GetAbove<TapGuard>();
  return guard ? guard->shownAt : 0;
}

void TapGuard::OnFrame() {
  constexpr float longestFrame = 0.1f; // the player sees nothing new while a frame takes longer
  if (!isOn || secondsLeft <= 0) return;
  if (Guards()) ForgetClicks(Object());
  // A frame of 0.4 s takes only 0.1 s off, so the guard lasts for at least five frames.
  secondsLeft -= std::min(Time().unscaledDelta, longestFrame);
}

void TapGuard::TapOpensNothing() {
  idleTap = LastCommand();
}
