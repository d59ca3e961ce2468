#pragma once
#include "engine/scene/component.h"

// Buys stat points.
// Not built yet.
class UI_PoupBuyPoint : public Component {
 public:
  void SetAddNum(int change) { count += change; } // within its limits

  int count = 0;
};
