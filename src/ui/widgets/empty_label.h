#pragma once
#include "engine/scene/kind.h"

// Says that a list is empty: shows its label while no object below `rows` is shown. Include
// UI/Parts/EmptyLabel.
class EmptyLabel : public Component {
 public:
  static void Describe(Kind<EmptyLabel>& kind);
  void OnLateFrame() override;

 private:
  Ref<SceneObject> rows, label;
};
