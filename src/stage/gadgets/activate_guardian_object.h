#pragma once
#include "combat/gadgets/gadget_object.h"
#include "engine/scene/object.h"

class ProgressBar;

// A guardian's statue. A hero wakes it by standing at it. The statues below one parent form a group, which
// shows its gift when all of them are awake.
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
  Ref<Collider> col; // enabled until the statue is awake
  RoutineHandle filling, wakeUp;
};
