#pragma once
#include "practice/field/zone.h"

namespace practice {

// What hunters gain more in the zone, in ten-thousandths.
float HuntersBonus(const Zone& zone);

} // namespace practice
