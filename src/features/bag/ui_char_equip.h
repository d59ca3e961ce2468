#pragma once
#include "engine/scene/component.h"

// What the hero wears, in the character window.
// Not built yet.
class UI_CharEquip : public Component {
 public:
  void SetNewMark() {}
};
