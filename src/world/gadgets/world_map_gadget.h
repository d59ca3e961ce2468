#pragma once
#include "engine/scene/object.h"

// What a gadget of a field does when it is used.
// Not built yet.
class WorldMap_Gadget : public Component {
 public:
  void GadgetRun(Ref<SceneObject> /*user*/) {}
  void GadgetCancel() {}

  std::uint32_t objectID = 0;
  void GadgetReady(Ref<SceneObject> /*user*/, float /*holdTime*/, std::uint32_t /*userID*/) {}
  void GadgetComplete() {}
  int remainCount = 0;
};
