#pragma once
#include "engine/scene/object.h"

// Leads the heroes through the areas of a stage.
// Not built yet.
class StageManager : public Component {
 public:
  static inline Ref<StageManager> instance;

  static void Describe(Kind<StageManager>&) {}
  void OnCreate() override { instance = *this; }

  Ref<SceneObject> destMoveTarget, endAreaTarget; // where heroes on auto walk to
  bool isEndArea = false, isShowEvent = false;
};
