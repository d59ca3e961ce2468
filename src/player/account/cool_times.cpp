/*
 * Stores when each button's last cooldown ends and compares that with the clock on request, so
 * nothing has to count down. An entry outlives its cooldown until End removes it or Start replaces
 * it.
 */
#include "player/account/cool_times.h"

#include <algorithm>

#include "engine/base/game_time.h"

namespace {

constexpr double graceSeconds = 0.5;

bool IsRunning(const CoolTimes::CoolTime& one) {
  return RealTime() < one.end + graceSeconds;
}

} // namespace

void CoolTimes::Start(E_BUTTONS button, float seconds) {
  started[button] = {RealTime() + seconds, seconds};
}

void CoolTimes::Shorten(E_BUTTONS button, float seconds) {
  // Buttons without an entry are ready, too, so `at` below finds its entry.
  if (IsReady(button)) return;
  double& end = started.at(button).end;
  // With 3 seconds left, shortening by 5 ends the cooldown now, not 2 seconds ago.
  end = std::max(end - seconds, RealTime()); // the pad only redraws buttons whose end it hasn't passed
}

bool CoolTimes::Cools(E_BUTTONS button) const {
  const auto found = started.find(button);
  return found != started.end() && IsRunning(found->second);
}

bool CoolTimes::IsReady(E_BUTTONS button) const {
  const auto found = started.find(button);
  return found == started.end() || RealTime() >= found->second.end;
}

bool CoolTimes::IsAnyCooling() const {
  return std::ranges::any_of(started, [](const auto& entry) { return IsRunning(entry.second); });
}
