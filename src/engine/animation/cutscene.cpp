/*
 * Runs a cutscene as a routine that adds up game time frame by frame. Direct hides and shows the
 * objects at the start and reverses this through Stop, whether the cutscene ends by itself or
 * early; BringIn shows later actors in between.
 */
#include "engine/animation/cutscene.h"

#include "engine/base/game_time.h"
#include "engine/physics/collider.h"
#include "engine/scene/hidden_by.h"

COMPONENT(Cutscene);
COMPONENT(MultiActorTrackGroup);
COMPONENT(ActorTrackGroup);
COMPONENT(CutsceneTrigger);

void Cutscene::Describe(Kind<Cutscene>& kind) {
  kind.Member("duration", &Cutscene::duration);
}

void Cutscene::Play() {
  if (!Playing()) run = StartRoutine(Run());
}

void Cutscene::Stop() {
  if (!Playing()) return;
  std::exchange(run, {}).Stop();
  Direct(false);
}

Routine Cutscene::Run() {
  Direct(true);
  for (double now = 0, next = 0; now < duration; now = next) {
    co_await NextFrame();
    next = now + Time().delta;
    BringIn(now, next);
  }
  // Comes before the handlers, so that they find the actors already switched off.
  Stop();
  CutsceneFinished.Run(*this);
}

void Cutscene::Direct(bool playing) const {
  for (const auto& group : Object().GetAllBelow<MultiActorTrackGroup>(true)) {
    for (const auto& actor : group->actors) SetHiddenBy(*group, actor, playing);
  }
  for (const auto& group : Object().GetAllBelow<ActorTrackGroup>(true)) {
    if (group->actor && (!playing || group->start <= 0)) group->actor->SetActive(playing);
  }
}

void Cutscene::BringIn(double from, double until) const {
  for (const auto& group : Object().GetAllBelow<ActorTrackGroup>(true)) {
    // Excludes `from` but includes `until`, so neighbouring frames don't both take a start: 0.5
    // belongs to the frame from 0.4 to 0.5. Direct handles starts of 0 or less.
    if (group->actor && group->start > from && group->start <= until) group->actor->SetActive(true);
  }
}

void CutsceneTrigger::Describe(Kind<CutsceneTrigger>& kind) {
  kind.Member("cutscene", &CutsceneTrigger::cutscene);
  kind.Member("triggerObject", &CutsceneTrigger::triggerObject);
}

void CutsceneTrigger::OnTriggerEnter(Collider& other) {
  if (cutscene && Ref(other.Object()) == triggerObject) cutscene->Play();
}
