#pragma once
#include <array>
#include <cstdint>

#include "engine/base/math.h"

struct VehicleInfo;

namespace CommonMethod {

// The player's hero in the field or the town. Elsewhere there is none: 0, false, an empty record.
Vec3 GetLocalPlayerPosition();
bool GetLocalPlayerBattleState();
VehicleInfo GetVehicleInfo(std::int32_t id);
// Shows the skills that the player chose, or these ones.
void UpdateActionButtons(std::int32_t heroId);
void UpdateActionButtons(const std::array<std::uint32_t, 5>& skillIds);

} // namespace CommonMethod
