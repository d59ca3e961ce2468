#pragma once
#include "engine/host/input.h"
#include "engine/widgets/touch_area.h"

// Whether a widget takes the touch, on whichever layer: then it is none of the scene's.
inline bool IsOnInterface(const Touch& touch) {
  return touch.over != nullptr;
}
