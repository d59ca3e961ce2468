#pragma once
#include "engine/scene/object.h"

// While enabled, hides the monsters of a stage that are far from the player.
class TestCkeckDis : public Component {
 public:
  static void Describe(Kind<TestCkeckDis>& kind);
  void OnFrame() override;
  void OnDisable() override;

  float _dis = 10; // visible distance in metres
};
