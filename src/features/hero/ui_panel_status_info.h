#pragma once
#include "engine/scene/component.h"

// The hero's stats in the character window.
// Not built yet.
class UI_PanelStatusInfo : public Component {
 public:
  void UpdateBuff() {}
  void EnableDemonform(bool /*on*/) {}
};
