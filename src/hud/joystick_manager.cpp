/*
 * Publishes itself and the joystick below it when created.
 */
#include "hud/joystick_manager.h"

COMPONENT(JoystickManager);

void JoystickManager::OnCreate() {
  instacne = *this;
  joystick = Object().GetBelow<Joystick>();
}
