#pragma once
#include "engine/scene/object.h"

// Shows only those monsters of a stage that are near the player, for as long as it is on.
class TestCkeckDis : public Component {
 public:
  static void Describe(Kind<TestCkeckDis>& kind);
  void OnFrame() override;
  void OnDisable() override;

  float _dis = 10; // metres
};
