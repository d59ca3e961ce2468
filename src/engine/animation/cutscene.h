#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"

// A cutscene of fixed length, in game time. The track groups on and below its object define what happens.
class Cutscene : public Component {
 public:
  static void Describe(Kind<Cutscene>& kind);

  void Play();
  // Stops without running the handlers of CutsceneFinished.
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

// Objects that are hidden while the cutscene plays.
class MultiActorTrackGroup : public Component {
 public:
  static void Describe(Kind<MultiActorTrackGroup>& kind) {
    kind.Member("actors", &MultiActorTrackGroup::actors);
  }

  std::vector<Ref<SceneObject>> actors;
};

// An object that is only shown while the cutscene plays, from the time `start` on. For example, a camera.
class ActorTrackGroup : public Component {
 public:
  static void Describe(Kind<ActorTrackGroup>& kind) {
    kind.Member("actor", &ActorTrackGroup::actor);
    kind.Member("start", &ActorTrackGroup::start);
  }

  Ref<SceneObject> actor;
  float start = 0; // seconds
};

// Plays a cutscene when a certain object enters the trigger.
class CutsceneTrigger : public Component {
 public:
  static void Describe(Kind<CutsceneTrigger>& kind);
  void OnTriggerEnter(Collider& other) override;

  Ref<Cutscene> cutscene;
  Ref<SceneObject> triggerObject;
};
