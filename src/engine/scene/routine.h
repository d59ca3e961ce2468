#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class Component;
class Routine;

// Describes when a waiting routine continues.
struct Wait {
  enum class Moment { Frame, EndOfFrame };
  Moment moment = Moment::Frame;
  // The routine waits until this returns true; empty: it only waits for the next `moment`.
  std::function<bool()> due;
};

// Use these in a routine: co_await NextFrame();
Wait NextFrame();
Wait EndOfFrame();
// Waits in game time, which stops at time scale 0. 0 seconds means the next frame.
Wait Seconds(double seconds);
// Waits in real time, at any time scale.
Wait RealSeconds(double seconds);
Wait Until(std::function<bool()> condition);

// Identifies a started routine. After the routine's end, it counts as finished.
struct RoutineHandle {
  std::uint64_t id = 0;
  bool Running() const;
  void Stop() const;
};

// A started routine, with all routines that it has called and waits for.
struct RoutineRun;

// A function that can wait over several frames. Pass its arguments by value, because it runs
// longer than the call.
class Routine {
 public:
  struct promise_type;
  using Coroutine = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(coroutine, other.coroutine);
    return *this;
  }
  ~Routine() {
    if (coroutine) coroutine.destroy();
  }

 private:
  explicit Routine(Coroutine coroutine) : coroutine(coroutine) {}
  friend struct RoutineRun;

  Coroutine coroutine;
};

struct Routine::promise_type {
  struct Finish {
    bool await_ready() noexcept { return false; }
    std::coroutine_handle<> await_suspend(Coroutine finished) noexcept;
    void await_resume() noexcept {}
  };
  struct Pause {
    bool await_ready() { return false; }
    void await_suspend(std::coroutine_handle<>) {}
    void await_resume() {}
  };
  struct Inner {
    Routine routine;
    bool await_ready() { return !routine.coroutine; }
    std::coroutine_handle<> await_suspend(Coroutine outer);
    void await_resume();
  };

  Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
  std::suspend_always initial_suspend() { return {}; }
  Finish final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }

  Pause await_transform(Wait wait);
  // Waits for a routine that was started separately. Stopping this routine also stops that one.
  Pause await_transform(RoutineHandle other);
  // Runs another routine as a part of this one.
  Inner await_transform(Routine inner) { return {std::move(inner)}; }

  RoutineRun* run = nullptr; // exists longer than its coroutines
  Coroutine outer;
  std::exception_ptr error;
};

// Runs the routine's first step at once. On a hidden object, logs an error and does nothing.
RoutineHandle StartRoutine(Component& owner, Routine routine, std::string name = {});
void StopRoutines(Component& owner, std::string_view name);
void StopAllRoutines(Component& owner);

// Calls an operation of the component by name after `seconds`. If `interval` isn't 0, repeats the call.
// Continues while the component is hidden.
void CallLater(Component& owner, std::string operation, double seconds, double interval = 0);
void CancelCalls(Component& owner, std::string_view operation);
void CancelAllCalls(Component& owner);
bool CallWaits(Component& owner, std::string_view operation);

// RunRoutines and RunDelayedCalls are for the frame loop.
void RunRoutines(Wait::Moment moment);
void RunDelayedCalls();
void ForgetRoutinesAndCalls();
