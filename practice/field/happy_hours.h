#pragma once
#include "practice/field/zone.h"

namespace practice {

// What hunters gain in the zone, in hundredths.
int HuntersShare(const Zone& zone);

} // namespace practice
