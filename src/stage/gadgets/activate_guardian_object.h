#pragma once
#include "combat/gadgets/gadget_object.h"
#include "engine/scene/object.h"

class ProgressBar;

// A guardian's statue, which a hero wakes by standing at it. The statues under one parent are a group, which
// shows its gift once all are awake.
class ActivateGuardianObject : public GadgetObject {
 public:
  static void Describe(Kind<ActivateGuardianObject>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void Activate(Ref<SceneObject> obj);
  void Deactivate();
  void Complete(Ref<SceneObject> targetObj);
  bool IsWakingUp() const { return wakeUp.Running(); }

  float activateTime = 5;
  Ref<ProgressBar> slider;
  Ref<SceneObject> activateEffect, completeEffect;
  Ref<SceneObject> gift;

 private:
  Routine Fill(Ref<SceneObject> hero);
  void PlaceSlider() const;
  Routine WakeUp() const;

  Ref<SceneObject> parent, waker;
  Ref<Collider> col; // on until it is completed
  RoutineHandle filling, wakeUp;
};
