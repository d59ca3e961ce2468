#include "world/travel/wait_at_gate.h"

#include "engine/base/game_time.h"
#include "ui/hub/open_windows.h"
#include "world/hero/local_player.h"

namespace {

bool IsHeldUp() {
  return IsPageOpen() || CommonMethod::GetLocalPlayerBattleState();
}

} // namespace

bool WaitAtGate::Begin() {
  state = IsHeldUp() ? State::Waiting : State::None;
  heldAt = Time().time;
  return IsRunning();
}

void WaitAtGate::Update(const std::function<void()>& pass) {
  constexpr double secondsToNextWindow = 3; // in which the player may open another window after the last one
  if (IsHeldUp()) {
    heldAt = Time().time;
  } else if (Time().time - heldAt > secondsToNextWindow) {
    state = State::Passing;
    pass();
    state = State::None;
  }
}
