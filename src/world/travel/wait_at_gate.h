#pragma once
#include <functional>

// Wait of a hero in a portal to which he walks automatically. He waits while a window is open, because a
// change of scene would close it, and while he fights.
class WaitAtGate {
 public:
  // Starts the wait, unless nothing holds the hero up. Returns true if he has to wait.
  bool Begin();
  void Cancel() { state = State::None; }
  bool IsRunning() const { return state == State::Waiting; }
  // Call this in each frame of the wait. Calls `pass` when nothing has held the hero up for some seconds.
  void Update(const std::function<void()>& pass);
  // Returns true while `pass` runs. The hero stands then, but still counts as walking automatically.
  bool IsPassing() const { return state == State::Passing; }

 private:
  enum class State { None, Waiting, Passing };

  State state = State::None;
  double heldAt = 0; // when the hero was last held up
};
