#pragma once
#include "practice/world_service.h"

namespace practice {

// What all hunters gain more just now, in ten-thousandths.
float HotTimeBonus(const WorldService& world);

} // namespace practice
