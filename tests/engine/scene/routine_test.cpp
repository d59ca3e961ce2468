/*
 * Checks how routines start, wait, nest and stop, and how calls by name with a delay differ from
 * them. Walker offers coroutines that leave a note at each stage, and the tests compare the notes
 * after frames or waits of known length. A Local inside Walk notes "released" when the coroutine's
 * variables are destroyed, so stopping a routine can be seen as well as finishing it.
 */
#include "engine/scene/routine.h"

#include <gmock/gmock.h>

#include "engine/base/game_time.h"
#include "kit/headless_game.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> notes;

// Its destructor runs when Walk returns and also when the suspended coroutine is thrown away.
struct Local {
  ~Local() { notes.push_back("released"); }
};

class Walker : public Component {
 public:
  static void Describe(Kind<Walker>& kind) {
    kind.Operation("Walk", &Walker::Walk);
    kind.Operation("Count", &Walker::Count);
    kind.Operation("Stumble", &Walker::Stumble);
  }
  // The name is taken by value so that it lives in the coroutine. A reference might point to a
  // string that is gone after the first wait.
  Routine Walk(std::string name) {
    Local local;
    notes.push_back(name + " 1");
    co_await NextFrame();
    notes.push_back(name + " 2");
    co_await Seconds(1);
    notes.push_back(name + " 3");
  }
  Routine Outer() {
    notes.push_back("outer");
    // Waits for a coroutine that hasn't been started on its own. It runs as part of this one.
    co_await Walk("inner");
    notes.push_back("outer goes on");
    co_await EndOfFrame();
    notes.push_back("end of frame");
  }
  Routine StopsItself() {
    co_await NextFrame();
    // The routine is on the stack while it is stopped, so it can go on to its next wait but not
    // beyond.
    StopAllRoutines();
    notes.push_back("finishes its step");
    co_await NextFrame();
    notes.push_back("never");
  }
  Routine Throws() {
    co_await NextFrame();
    Stumble();
  }
  Routine Hides() {
    co_await NextFrame();
    Object().SetActive(false);
  }
  // Waits for anything that a routine can wait for.
  template <class Awaited>
  Routine After(Awaited awaited) {
    co_await std::move(awaited);
    notes.push_back("after");
  }
  // The empty Ref throws before Count is reached, which gives the tests an error to look for.
  void Stumble() { Ref<Walker>()->Count(); }
  void Count() { notes.push_back("count"); }
};
COMPONENT(Walker);

class RoutineTest : public HeadlessGame {
 public:
  RoutineTest() { notes.clear(); }
  static std::vector<std::string> Taken() { return std::exchange(notes, {}); }
  Walker& walker = NewObject("walker").Add<Walker>();
};

} // namespace

TEST_F(RoutineTest, RunsItsFirstStepAtOnceAndWaits) {
  walker.StartRoutine("Walk", "a");
  EXPECT_THAT(Taken(), ElementsAre("a 1"));
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("a 2"));
  // Seconds follows the scaled time, so the wait of one second makes no progress here.
  Time().scale = 0;
  Wait(2);
  EXPECT_THAT(Taken(), ElementsAre());
  Time().scale = 1;
  Wait(1.1);
  EXPECT_THAT(Taken(), ElementsAre("a 3", "released"));
}

TEST_F(RoutineTest, EndsForGoodWhenHiddenWhileDelayedCallsGoOn) {
  const RoutineHandle routine = walker.StartRoutine("Walk", "a");
  walker.CallRepeating("Count", 0.5, 0.5);
  Taken();
  // Hiding ends the routine within the call and releases its variables. The object can't start a
  // new one while it is hidden, not even its first step.
  walker.Object().SetActive(false);
  EXPECT_THAT(Taken(), ElementsAre("released"));
  EXPECT_FALSE(routine.Running());
  EXPECT_FALSE(walker.StartRoutine("Walk", "b").Running());
  EXPECT_THAT(Taken(), ElementsAre());
  // The repeated call is due after 0.5 and 1.0 seconds and goes on while the object is hidden,
  // which makes two counts. Showing the object again doesn't revive the routine.
  Wait(1.1);
  walker.Object().SetActive(true);
  EXPECT_THAT(Taken(), ElementsAre("count", "count"));
  walker.CancelCalls("Count");
  Wait(1);
  EXPECT_THAT(Taken(), ElementsAre());
}

TEST_F(RoutineTest, StoppingOneStopsThoseItWaitsFor) {
  const RoutineHandle outer = walker.StartRoutine(walker.Outer());
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("outer", "inner 1", "inner 2"));
  // The outer routine is waiting inside Walk, and stopping it releases Walk's variables too.
  outer.Stop();
  EXPECT_THAT(Taken(), ElementsAre("released"));
  Wait(2);
  EXPECT_THAT(Taken(), ElementsAre());
  walker.StartRoutine(walker.Outer());
  Wait(1.2);
  // Walk's variables are released before the outer routine goes on.
  EXPECT_THAT(Taken(), ElementsAre("outer", "inner 1", "inner 2", "inner 3", "released", "outer goes on",
                                   "end of frame"));
}

TEST_F(RoutineTest, OneMayWaitForAnotherThatWasStartedByItself) {
  walker.StartRoutine(walker.After(walker.StartRoutine("Walk", "a")));
  Wait(1.2);
  EXPECT_THAT(Taken(), ElementsAre("a 1", "a 2", "a 3", "released", "after"));
  // The walk was started separately, yet stopping the routine that waits for it ends it as well.
  walker.StartRoutine(walker.After(walker.StartRoutine("Walk", "b"))).Stop();
  EXPECT_THAT(Taken(), ElementsAre("b 1", "released"));
}

TEST_F(RoutineTest, NothingRunsAfterAWaitThatHasEndedTheRoutine) {
  // The condition stops the very routine that is asking and then reports success. The stop has to
  // win, so "after" must not be noted.
  walker.StartRoutine(walker.After(Until([this] {
    walker.StopAllRoutines();
    return true;
  })));
  Frame();
  walker.StartRoutine(walker.After(walker.Hides()));
  Frame(2);
  EXPECT_THAT(Taken(), ElementsAre());
}

TEST_F(RoutineTest, AtTimeScaleZeroFramesGoOnAndDelayedCallsStandStill) {
  Time().scale = 0;
  // A wait of zero seconds still ends when time stands still, while the call with a delay of 0.1
  // is held back until the scale is 1 again.
  walker.StartRoutine(walker.After(Seconds(0)));
  walker.CallLater("Count", 0.1);
  Wait(1);
  EXPECT_THAT(Taken(), ElementsAre("after"));
  Time().scale = 1;
  Wait(1);
  EXPECT_THAT(Taken(), ElementsAre("count"));
}

TEST_F(RoutineTest, ThoseOfOneNameOverlapAndStopTogether) {
  walker.StartRoutine("Walk", "a");
  walker.StartRoutine("Walk", "b");
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("a 1", "b 1", "a 2", "b 2"));
  // Stopping by name ends both walks, each of which releases its own variables.
  walker.StopRoutine("Walk");
  EXPECT_THAT(Taken(), ElementsAre("released", "released"));
}

TEST_F(RoutineTest, OneThatStopsItselfFinishesItsStep) {
  walker.StartRoutine(walker.StopsItself());
  Frame(3);
  EXPECT_THAT(Taken(), ElementsAre("finishes its step"));
}

TEST_F(RoutineTest, ErrorsAreLoggedWithTheComponentsName) {
  ExpectError("reads as none");
  walker.StartRoutine(walker.Throws());
  // The routine and the delayed call fail in separate places, and both errors must name the
  // component. The delayed call also names its operation.
  walker.CallLater("Stumble", 0);
  Frame(2);
  EXPECT_THAT(log, ElementsAre(testing::HasSubstr("Walker."), testing::HasSubstr("Walker.Stumble")));
}
