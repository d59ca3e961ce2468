#include "engine/animation/cutscene.h"

#include "engine/physics/collider.h"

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
  co_await Seconds(duration);
  Stop();
  CutsceneFinished.Run(*this);
}

void Cutscene::Direct(bool playing) const {
  for (const auto& group : Object().GetAllBelow<MultiActorTrackGroup>(true)) {
    for (const auto& actor : group->actors) {
      if (actor) actor->SetActive(!playing);
    }
  }
  for (const auto& group : Object().GetAllBelow<ActorTrackGroup>(true)) {
    if (group->actor) group->actor->SetActive(playing);
  }
}

void CutsceneTrigger::Describe(Kind<CutsceneTrigger>& kind) {
  kind.Member("cutscene", &CutsceneTrigger::cutscene);
  kind.Member("triggerObject", &CutsceneTrigger::triggerObject);
}

void CutsceneTrigger::OnTriggerEnter(Collider& other) {
  if (cutscene && Ref(other.Object()) == triggerObject) cutscene->Play();
}
