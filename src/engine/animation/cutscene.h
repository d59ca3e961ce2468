#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"

// A directed scene of a fixed length, in game time. It is told by the track groups on and below its object.
class Cutscene : public Component {
 public:
  static void Describe(Kind<Cutscene>& kind);

  void Play();
  // Nobody is told.
  void Stop();
  bool Playing() const { return run.Running(); }

  float duration = 1;
  Handlers<Cutscene&> CutsceneFinished;

 private:
  Routine Run();
  void Direct(bool playing) const;
  void BringIn(double from, double until) const;

  RoutineHandle run;
};

// Its actors leave while the cutscene plays.
class MultiActorTrackGroup : public Component {
 public:
  static void Describe(Kind<MultiActorTrackGroup>& kind) {
    kind.Member("actors", &MultiActorTrackGroup::actors);
  }

  std::vector<Ref<SceneObject>> actors;
};

// Its actor, such as a camera, is there only while the cutscene plays, or from some moment of it on.
class ActorTrackGroup : public Component {
 public:
  static void Describe(Kind<ActorTrackGroup>& kind) {
    kind.Member("actor", &ActorTrackGroup::actor);
    kind.Member("start", &ActorTrackGroup::start);
  }

  Ref<SceneObject> actor;
  float start = 0; // seconds
};

// Plays a cutscene when one object enters.
class CutsceneTrigger : public Component {
 public:
  static void Describe(Kind<CutsceneTrigger>& kind);
  void OnTriggerEnter(Collider& other) override;

  Ref<Cutscene> cutscene;
  Ref<SceneObject> triggerObject;
};
