#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// Holds all that is shown over a stage.
// Not built yet.
class UIManager : public Component {
 public:
  static inline Ref<UIManager> instance;

  static void Describe(Kind<UIManager>& kind);
  // That of the fields outlives its scenes, and takes its place back from a stage's.
  void OnEnable() override { instance = *this; }
  void OnCreate() override { instance = *this; }

  Ref<SceneObject> parent_damage; // of the floating numbers
};
