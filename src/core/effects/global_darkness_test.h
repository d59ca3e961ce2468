#pragma once
#include "engine/scene/object.h"

// Two buttons that switch the light of the world off and on, for those who build scenes.
class GlobalDarknessTest : public Component {
 public:
  static void Describe(Kind<GlobalDarknessTest>& kind);

  void SetDarkness(float darkness); // 0 or 1
};
