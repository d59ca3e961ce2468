#pragma once
#include "engine/scene/object.h"

// The HUD of a stage. Not built yet.
class UIManager : public Component {
 public:
  static inline Ref<UIManager> instance;

  Ref<SceneObject> parent_damage; // of the floating numbers
};
