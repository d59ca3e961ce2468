#pragma once
#include "engine/scene/component.h"

// Not built yet.
class CutSceneManager : public Component {
 public:
  static inline Ref<CutSceneManager> instance;

  // Whom all cutscenes act on.
  void SetTriggerObject(const Ref<SceneObject>& /*object*/) {}
};
