#pragma once
#include "engine/host/input.h"
#include "engine/widgets/touch_area.h"

// Returns true if a widget on any layer takes the touch, so that it isn't meant for the scene.
inline bool IsOnInterface(const Touch& touch) {
  return touch.over != nullptr;
}
