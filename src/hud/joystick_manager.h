#pragma once
#include "engine/widgets/joystick.h"

// Stands above the HUD's joystick, for those who ask for it.
class JoystickManager : public Component {
 public:
  static inline Ref<JoystickManager> instacne;
  static inline Ref<Joystick> joystick;

  static void Describe(Kind<JoystickManager>&) {}
  void OnCreate() override;
};
