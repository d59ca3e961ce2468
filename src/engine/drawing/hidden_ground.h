#pragma once
#include <vector>

#include "engine/drawing/scene_view.h"
#include "engine/drawing/view_volume.h"

// Cuts out of wide ground what lies hidden below squares and clearings. Without a graphics card it would be
// painted all the same.
void LeaveOutHiddenGround(std::vector<SolidShape>& solids, const ViewVolume& view);
