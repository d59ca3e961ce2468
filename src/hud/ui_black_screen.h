#pragma once
#include "engine/scene/component.h"

// Covers the whole screen.
// Not built yet.
class UI_BlackScreen : public Component {
 public:
  static void SetEnabled(bool /*enabled*/) {}
};
