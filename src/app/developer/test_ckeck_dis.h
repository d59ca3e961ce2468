#pragma once
#include "engine/scene/object.h"

// Shows only those monsters of a stage that are near the player.
class TestCkeckDis : public Component {
 public:
  static void Describe(Kind<TestCkeckDis>& kind);
  void OnFrame() override;

  float _dis = 10; // metres

 private:
  Ref<SceneObject> _Player;
};
