#pragma once
#include "engine/scene/object.h"

// Each of its children is a group of spots with a Spawn_Gadget; one spot of each group gets its gadget.
class StageGadget : public Component {
 public:
  static void Describe(Kind<StageGadget>&) {}
  void OnCreate() override;

  Ref<SceneObject> _parent; // of the placed ones

 private:
  // False when no later group shall get one either.
  bool PlaceAt(const SceneObject& spot) const;
};
