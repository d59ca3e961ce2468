#pragma once
#include "engine/scene/object.h"

// Tells what monsters have dropped.
// Not built yet.
class UI_WorldMap_FieldDrop : public Component {
 public:
  static inline Ref<UI_WorldMap_FieldDrop> instance;

  void ReleaseAllReward() {}
};
