#include "engine/widgets/second_tap.h"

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
  const bool isSame =
      touchedPath == path && !(touched && (touched->Get<SwitchTap>() || TapGuard::HasChanged(*touched, at)));
  const bool follows = now >= at && now - at < secondsToSee && glm::distance(place_, place) < samePlace;
  if (TapGuard::isOn && follows && !isSame) return true; // keep the first tap's time, or hammering never ends
  path = touchedPath;
  place = place_;
  at = now;
  return false;
}
