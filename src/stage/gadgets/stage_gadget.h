#pragma once
#include "engine/scene/object.h"

// Places gadgets in a stage. Each child is a group of spots with a Spawn_Gadget, and one spot of each group
// gets its gadget.
class StageGadget : public Component {
 public:
  static void Describe(Kind<StageGadget>&) {}
  void OnCreate() override;

  Ref<SceneObject> _parent; // parent of the placed gadgets

 private:
  // Places the gadget of the spot if its random chance succeeds. If this returns false, the groups after this
  // one get no gadgets.
  bool PlaceAt(const SceneObject& spot) const;
};
