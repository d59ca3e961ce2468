/*
 * Advances the game clock, then runs input, posted work, physics, hooks, routines, drawing and
 * cleanup in one fixed order. The clock moves first, so everything later in the frame sees the
 * same time. Destroyed objects are freed only after drawing, and a scene change comes last, when
 * no hook of the frame is running.
 */
#include "engine/scene/frame.h"

#include "engine/base/game_time.h"
#include "engine/base/main_queue.h"
#include "engine/host/input.h"
#include "engine/physics/physics.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene.h"

namespace {

// Limit for one frame. Physics time beyond it is dropped, or frames would become longer and longer.
constexpr int mostPhysicsSteps = 10;

void RunPhysics() {
  double& left = Time().notYetStepped;
  left += Time().delta;
  for (int step = 0; step < mostPhysicsSteps && left >= GameTime::physicsStep; ++step) {
    left -= GameTime::physicsStep;
    Lifecycle::RunPhysicsHooks();
    StepPhysics();
  }
  // Less than one step is carried over to the next frame. A full step or more can only be left if
  // the limit was reached.
  if (left >= GameTime::physicsStep) left = 0;
}

std::function<void()>& DrawStep() {
  static std::function<void()> draw;
  return draw;
}

} // namespace

void SetDrawStep(std::function<void()> draw) {
  DrawStep() = std::move(draw);
}

void RunFrame(double seconds) {
  GameTime& time = Time();
  ++time.frame;
  time.unscaledDelta = static_cast<float>(seconds);
  time.delta = static_cast<float>(seconds * time.scale);
  time.unscaledTime += seconds;
  time.time += seconds * time.scale;

  TakeInput();
  RunPosted();
  Lifecycle::RunStarts();
  RunPhysics();
  // Hooks in the physics steps may have shown new components, which must start before the frame
  // hooks.
  Lifecycle::RunStarts();
  Lifecycle::RunFrameHooks();
  RunRoutines(Wait::Moment::Frame);
  RunDelayedCalls();
  Lifecycle::RunTweens();
  Lifecycle::RunAnimations();
  Lifecycle::RunLateFrameHooks();
  RunRoutines(Wait::Moment::EndOfFrame);
  if (DrawStep()) DrawStep()();
  Lifecycle::FreeDestroyed();
  Lifecycle::ChangeScene();
}
