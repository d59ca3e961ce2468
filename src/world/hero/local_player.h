#pragma once
#include <cstdint>

#include "engine/base/math.h"

struct VehicleInfo;

namespace CommonMethod {

// Data of the player's hero in a field or a town. Elsewhere these functions return 0, false or an empty
// record.
Vec3 GetLocalPlayerPosition();
bool GetLocalPlayerBattleState();
VehicleInfo GetVehicleInfo(std::int32_t id);

} // namespace CommonMethod
