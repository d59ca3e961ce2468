#pragma once
#include "combat/heroes/pc_state.h"

// Returns true if a hero in a field may change from state `current` to `next`.
bool MayCancel(E_PC_State current, E_PC_State next);
