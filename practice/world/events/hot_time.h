#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns by how much the gains of all hunters are raised at present, in ten-thousandths.
float HotTimeBonus(const WorldService& world);

} // namespace practice
