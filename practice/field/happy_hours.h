#pragma once
#include "practice/field/zone.h"

namespace practice {

// Returns by how much experience and gold are raised in the zone at present, in ten-thousandths.
float HuntersBonus(const Zone& zone);

} // namespace practice
