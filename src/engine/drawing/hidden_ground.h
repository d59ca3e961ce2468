#pragma once
#include <vector>

#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"

// Removes the parts of wide ground that are hidden below squares and clearings. Drivers without a graphics
// card would paint them, too.
void LeaveOutHiddenGround(std::vector<SolidShape>& solids, const ViewVolume& view);
