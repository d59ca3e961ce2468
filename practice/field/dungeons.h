#pragma once
#include "practice/field/zone.h"

namespace practice {

// Tells all in a dungeon that they have won. Elsewhere, and before the run has begun, it does nothing.
void ClearDungeon(Zone& zone);

} // namespace practice
