#pragma once
#include <cstdint>

#include "engine/base/math.h"

struct VehicleInfo;

namespace CommonMethod {

// Data of the player's hero in a field or a town. Elsewhere these functions return 0, false or an empty
// record.
Vec3 GetLocalPlayerPosition();
bool GetLocalPlayerBattleState();
// Returns how loud the player hears another unit's attacks, from 0 to 1. They are softer than those of his
// own hero.
float LoudnessOfOthers(const Vec3& place);
VehicleInfo GetVehicleInfo(std::int32_t id);

} // namespace CommonMethod
