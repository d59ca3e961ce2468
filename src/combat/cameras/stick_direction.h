#pragma once
#include "engine/base/math.h"

// Converts a direction of the joystick into a direction on the ground. Up on the joystick means away from
// the action camera.
Vec2 TurnedWithActionCamera(Vec2 stick);
