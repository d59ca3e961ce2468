#include "engine/widgets/second_tap.h"

#include <algorithm>

#include "engine/base/game_time.h"
#include "engine/scene/object.h"
#include "engine/widgets/tap_guard.h"

COMPONENT(SwitchTap);

bool SecondTap::Misses(const Ref<SceneObject>& touched, Vec2 place_) {
  constexpr double secondsToSee = 0.35;
  constexpr float samePlace = 20; // interface units
  const double now = Time().unscaledTime;
  // Compare paths, because a list may have built the same row again.
  const std::string touchedPath = touched ? touched->Path() : "";
  const double shownAt = touched ? TapGuard::ShownAt(*touched) : 0;
  const bool isSame = touchedPath == path && !(touched && (touched->Get<SwitchTap>() || shownAt > at));
  // Count from the moment when the window appeared, because the server's answer may have opened it late.
  const bool follows =
      now >= at && now - std::max(at, shownAt) < secondsToSee && glm::distance(place_, place) < samePlace;
  if (TapGuard::isOn && follows && !isSame) return true; // keep the first tap's time, or hammering never ends
  path = touchedPath;
  place = place_;
  at = now;
  return false;
}
