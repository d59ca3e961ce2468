#pragma once
#include "engine/scene/kind.h"

// Says that a list is empty: its label is shown while nothing below `rows` is. Include UI/Parts/EmptyLabel.
class EmptyLabel : public Component {
 public:
  static void Describe(Kind<EmptyLabel>& kind);
  void OnLateFrame() override;

 private:
  Ref<SceneObject> rows, label;
};
