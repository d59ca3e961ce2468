/*
 * Runs coroutines and delayed calls for components from one schedule. StartRoutine runs a
 * routine's first step at once; then each co_await of a Wait stores it in the RoutineRun, and
 * RunRoutines resumes the routine when that wait is over. RunRoutines has to be called for each
 * Wait::Moment, and RunDelayedCalls beside it. Stopped routines and cancelled calls are only
 * flagged at first and leave the lists at the end of a later pass, so routines can start and stop
 * each other while the lists are being walked.
 */
#include "engine/scene/routine.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "engine/base/cause.h"
#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include "engine/scene/object.h"

struct RoutineRun {
  std::uint64_t id = 0;
  const Component* ownerAddress = nullptr; // only for comparisons
  std::string ownerName;
  std::string name;
  // Deleting it releases everything that the routine and its inner routines own.
  std::optional<Routine> routine;
  // The innermost coroutine, where the next step continues. If A awaits B and B awaits C, this is
  // C while `routine` still holds A.
  std::coroutine_handle<> current;
  Wait wait;
  std::int64_t waitsSince = 0;
  RoutineHandle waitsFor;
  // Taken when the routine starts and set again for each step, so later steps count as caused by
  // whatever started it.
  const Cause cause = PresentCause();
  bool running = false; // the routine's code is running at this moment
  bool stopped = false;

  void Start(Routine started) {
    routine = std::move(started);
    routine->coroutine.promise().run = this;
    current = routine->coroutine;
  }
  std::exception_ptr Error() const { return routine->coroutine.promise().error; }
  bool Finished() const { return routine->coroutine.done(); }
};

namespace {

struct DelayedCall {
  Ref<Component> owner;
  std::string operation;
  double due;
  double interval; // 0: the call isn't repeated
  Cause cause = PresentCause();
  bool cancelled = false;
};

struct Schedule {
  // In the order of their start, which is also the order of their ids.
  std::vector<std::shared_ptr<RoutineRun>> routines;
  std::unordered_map<const Component*, int> owners; // number of running routines of each owner
  std::vector<std::shared_ptr<DelayedCall>> calls;
  std::uint64_t lastId = 0;
};

Schedule& TheSchedule() {
  static Schedule schedule;
  return schedule;
}

std::shared_ptr<RoutineRun> FindRun(std::uint64_t id) {
  const auto& routines = TheSchedule().routines;
  // Ids only grow and new runs are appended, so the list is sorted and a binary search works. A
  // stopped run may still be listed and counts as not found.
  const auto found = std::lower_bound(routines.begin(), routines.end(), id,
                                      [](const auto& run, std::uint64_t wanted) { return run->id < wanted; });
  return found != routines.end() && (*found)->id == id && !(*found)->stopped ? *found : nullptr;
}

void MarkStopped(RoutineRun& run) {
  // A run can be stopped during its last step and then finish. The exchange makes sure that its
  // owner's count goes down only once.
  if (std::exchange(run.stopped, true)) return;
  auto& owners = TheSchedule().owners;
  const auto owner = owners.find(run.ownerAddress);
  if (--owner->second == 0) owners.erase(owner);
}

// Stops the routine. If its code is running now, it finishes its present step. Otherwise its local variables
// are released at once.
void Stop(RoutineRun& run) {
  if (run.stopped) return;
  MarkStopped(run);
  // Also stops the routine that this one last waited for. If that has ended, its id is no longer
  // found and nothing happens.
  run.waitsFor.Stop();
  // A coroutine mustn't be destroyed while its code is running. In that case, Resume releases it
  // after the step.
  if (!run.running) run.routine.reset();
}

template <class Which>
void StopThose(const Which& which) {
  // Copy the list first, because released variables may start or stop other routines.
  std::vector<std::shared_ptr<RoutineRun>> those;
  for (const auto& run : TheSchedule().routines) {
    if (which(*run)) those.push_back(run);
  }
  for (const auto& run : those) Stop(*run);
}

void LogThrown(const RoutineRun& run, std::exception_ptr error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& thrown) {
    LogError("{}.{}: {}", run.ownerName, run.name.empty() ? "a routine" : run.name, thrown.what());
  }
}

bool Due(RoutineRun& run) {
  if (!run.wait.due) return true;
  try {
    // Stopping from within the condition releases the coroutine, but the condition itself is
    // stored in the run and so still exists here.
    return run.wait.due() && !run.stopped; // the condition may have stopped its own routine
  } catch (const std::exception&) {
    LogThrown(run, std::current_exception());
    Stop(run);
    return false;
  }
}

void Resume(RoutineRun& run) {
  const CausedBy start(run.cause);
  run.running = true;
  run.current.resume();
  run.running = false;
  if (run.Finished()) {
    if (const auto error = run.Error()) LogThrown(run, error);
    MarkStopped(run);
  }
  if (run.stopped) run.routine.reset();
}

} // namespace

std::coroutine_handle<> Routine::promise_type::Finish::await_suspend(Coroutine finished) noexcept {
  promise_type& promise = finished.promise();
  // Return to the outer routine, which has been waiting. If the run was stopped, only do so
  // to pass on an error.
  if (!promise.outer || (promise.run->stopped && !promise.error)) return std::noop_coroutine();
  // The next step must continue in the outer routine, as the inner one is done. Returning its
  // handle resumes it within the same step.
  promise.run->current = promise.outer;
  return promise.outer;
}

std::coroutine_handle<> Routine::promise_type::Inner::await_suspend(Coroutine outer) {
  promise_type& promise = routine.coroutine.promise();
  promise.outer = outer;
  promise.run = outer.promise().run;
  // The inner routine starts at once, without waiting for a frame. It shares the outer one's run,
  // so its waits are stored there and RunRoutines resumes it directly.
  promise.run->current = routine.coroutine;
  return routine.coroutine;
}

void Routine::promise_type::Inner::await_resume() {
  if (routine.coroutine && routine.coroutine.promise().error) {
    std::rethrow_exception(routine.coroutine.promise().error);
  }
}

Routine::promise_type::Pause Routine::promise_type::await_transform(Wait wait) {
  run->wait = std::move(wait);
  run->waitsSince = Time().frame;
  return {};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(RoutineHandle other) {
  // Remembered so that Stop can stop the other routine along with this one.
  run->waitsFor = other;
  return await_transform(Until([other] { return !other.Running(); }));
}

Wait NextFrame() {
  return {};
}
Wait EndOfFrame() {
  return {Wait::Moment::EndOfFrame, {}};
}

Wait Seconds(double seconds) {
  // The end is fixed when Seconds is called, not when the wait begins. Called at time 10 with 2
  // seconds, it is over in the first frame whose time is at least 12.
  return Until([due = Time().time + seconds] { return Time().time >= due; });
}

Wait RealSeconds(double seconds) {
  return Until([due = Time().unscaledTime + seconds] { return Time().unscaledTime >= due; });
}

Wait Until(std::function<bool()> condition) {
  return {Wait::Moment::Frame, std::move(condition)};
}

bool RoutineHandle::Running() const {
  return id != 0 && FindRun(id) != nullptr;
}

void RoutineHandle::Stop() const {
  if (id == 0) return;
  if (const auto run = FindRun(id)) ::Stop(*run);
}

RoutineHandle StartRoutine(Component& owner, Routine routine, std::string name) {
  if (!owner.Object().Shown()) {
    LogWarning("{} is hidden: its routine {} doesn't start", owner.KindName(), name);
    return {};
  }
  auto run = std::make_shared<RoutineRun>();
  run->id = ++TheSchedule().lastId;
  run->ownerAddress = &owner;
  ++TheSchedule().owners[&owner];
  run->ownerName = owner.KindName();
  run->name = std::move(name);
  run->Start(std::move(routine));
  // Add the run before its first step: that step may start other routines, which get higher ids
  // and must come later in the list for FindRun to work.
  TheSchedule().routines.push_back(run);
  Resume(*run);
  return {run->id};
}

void StopRoutines(Component& owner, std::string_view name) {
  StopThose([&](const RoutineRun& run) { return run.ownerAddress == &owner && run.name == name; });
}

void StopAllRoutines(Component& owner) {
  if (!TheSchedule().owners.contains(&owner)) return;
  StopThose([&](const RoutineRun& run) { return run.ownerAddress == &owner; });
}

void CallLater(Component& owner, std::string operation, double seconds, double interval) {
  TheSchedule().calls.push_back(std::make_shared<DelayedCall>(
      DelayedCall{owner, std::move(operation), Time().time + seconds, interval}));
}

void CancelCalls(Component& owner, std::string_view operation) {
  for (const auto& call : TheSchedule().calls) {
    // Only sets the flag, because RunDelayedCalls may be going through its own copy of the list.
    // It shares the calls with that copy and skips flagged ones.
    if (call->owner.Get() == &owner && call->operation == operation) call->cancelled = true;
  }
}

void CancelAllCalls(Component& owner) {
  for (const auto& call : TheSchedule().calls) {
    if (call->owner.Get() == &owner) call->cancelled = true;
  }
}

bool CallWaits(Component& owner, std::string_view operation) {
  const auto& calls = TheSchedule().calls;
  return std::any_of(calls.begin(), calls.end(), [&](const auto& call) {
    return !call->cancelled && call->owner.Get() == &owner && call->operation == operation;
  });
}

void RunRoutines(Wait::Moment moment) {
  auto& routines = TheSchedule().routines;
  // Skip routines that start meanwhile: they have already done their first step, and continue
  // in the next frame.
  const std::size_t count = routines.size();
  for (std::size_t i = 0; i < count; ++i) {
    RoutineRun& run = *routines[i];
    if (run.stopped || run.wait.moment != moment) continue;
    // A routine that paused in frame 7 continues in frame 8 at the earliest, even if its condition
    // is met. EndOfFrame waits have no such check and can end in the same frame.
    if (moment == Wait::Moment::Frame && run.waitsSince >= Time().frame) continue;
    if (Due(run)) Resume(run);
  }
  std::erase_if(routines, [](const auto& run) { return run->stopped; });
}

void RunDelayedCalls() {
  auto& calls = TheSchedule().calls;
  // Operations may add calls, which would invalidate a loop over the list itself. The added ones
  // are first looked at in the next pass.
  const auto now = calls;
  for (const auto& call : now) {
    if (call->cancelled || call->due > Time().time) continue;
    if (call->interval > 0) {
      // Counting from the due time keeps the rhythm: a call due at 10 with interval 2 that runs at
      // 10.3 is next due at 12, not 12.3. A late call runs once per pass.
      call->due += call->interval;
    } else {
      // Set before the operation runs, so CallWaits no longer reports this call, and the operation
      // can schedule itself again.
      call->cancelled = true;
    }
    Component* owner = call->owner.Get();
    if (!owner) {
      call->cancelled = true;
      continue;
    }
    const auto* operation =
        owner->GetKind().FindOperation(call->operation, KindInfo::Hash(call->operation), {});
    if (!operation) {
      LogError("{} has no operation {}", owner->KindName(), call->operation);
      continue;
    }
    const CausedBy caller(call->cause);
    Guard(*owner, call->operation, [operation](Component& c) { operation->call(c, {}); });
  }
  std::erase_if(calls, [](const auto& call) { return call->cancelled; });
}

void ForgetRoutinesAndCalls() {
  // Stop the routines before clearing the lists, so that the owners' counts go down as well.
  StopThose([](const RoutineRun&) { return true; });
  TheSchedule().routines.clear();
  TheSchedule().calls.clear();
}
