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

// When a waiting routine goes on.
struct Wait {
  enum class Moment { Frame, EndOfFrame };
  Moment moment = Moment::Frame;
  std::function<bool()> due; // none: at the next such moment
};

// What a routine can wait for: co_await NextFrame(); and so on.
Wait NextFrame();
Wait EndOfFrame();
// 0 means the next frame. Stands still while the time scale is 0.
Wait Seconds(double seconds);
// Seconds that pass at any time scale.
Wait RealSeconds(double seconds);
Wait Until(std::function<bool()> condition);

// Names a started routine; reads as finished once it has ended in any way.
struct RoutineHandle {
  std::uint64_t id = 0;
  bool Running() const;
  void Stop() const;
};

// The run of one started routine with all the routines that it waits for.
struct RoutineRun;

// A function that waits across frames. Give it its arguments by value: it outlives the call.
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
  // Waits for a routine that was started by itself; stopping this one stops that one too.
  Pause await_transform(RoutineHandle other);
  // Runs another routine as a part of this one.
  Inner await_transform(Routine inner) { return {std::move(inner)}; }

  RoutineRun* run = nullptr; // the run outlives the coroutines that it holds
  Coroutine outer;
  std::exception_ptr error;
};

// Runs the routine's first step now. A start on a hidden object is logged and does nothing.
RoutineHandle StartRoutine(Component& owner, Routine routine, std::string name = {});
void StopRoutines(Component& owner, std::string_view name);
void StopAllRoutines(Component& owner);

// Calls an operation of the component by name, once or again and again. Goes on while it is hidden.
void CallLater(Component& owner, std::string operation, double seconds, double interval = 0);
void CancelCalls(Component& owner, std::string_view operation);
void CancelAllCalls(Component& owner);
bool CallWaits(Component& owner, std::string_view operation);

// For the frame loop.
void RunRoutines(Wait::Moment moment);
void RunDelayedCalls();
void ForgetRoutinesAndCalls();
