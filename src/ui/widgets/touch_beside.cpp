/*
 * Looks only at touches that have just begun. A touch over no widget at all counts as beside both
 * objects.
 */
#include "ui/widgets/touch_beside.h"

#include <algorithm>

#include "engine/host/input.h"
#include "engine/widgets/touch_area.h"

bool IsTouchedBeside(const SceneObject& icon, const SceneObject& shown) {
  return std::ranges::any_of(Touches(), [&](const Touch& touch) {
    if (touch.phase != TouchPhase::Began) return false;
    const SceneObject* touched = touch.over ? &touch.over->Object() : nullptr;
    return !touched || (!touched->IsBelow(icon) && !touched->IsBelow(shown));
  });
}
