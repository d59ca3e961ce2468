#pragma once
#include "engine/scene/kind.h"

// Says that a list is empty: shows its label while no object below `rows` is shown. Waits until the server
// has answered all requests, because an answer may fill the list. Include UI/Parts/EmptyLabel.
class EmptyLabel : public Component {
 public:
  static void Describe(Kind<EmptyLabel>& kind);
  void OnEnable() override;
  void OnLateFrame() override;

 private:
  Ref<SceneObject> rows, label;
};
