#pragma once
#include <vector>

#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"

// Removes the parts of wide ground that other solids on top of it hide. Without a graphics card, painting
// these parts would cost time.
void LeaveOutHiddenGround(std::vector<SolidShape>& solids, const ViewVolume& view);
