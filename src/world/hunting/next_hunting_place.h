#pragma once
#include <optional>

#include "engine/base/math.h"

// Returns the nearest place in this field with a pack of monsters who are not above the hero's level. Returns
// null if any monsters live within `reach` of him, because they come back there, or if no such pack is near.
std::optional<Vec3> NextHuntingPlace(const Vec3& hero, float reach);
