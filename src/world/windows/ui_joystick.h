#pragma once
#include "engine/scene/component.h"

// The joystick, and the cover over a scene that still loads.
// Not built yet.
class UI_Joystick : public Component {
 public:
  static inline Ref<UI_Joystick> instance;

  bool GetActiveSelf_joystickBG() const { return false; }
  void SetVisible_BG(bool /*visible*/) {}
};
