#pragma once
#include "combat/heroes/pc_state.h"

// Whether a field hero may leave the current state for the next one.
bool MayCancel(E_PC_State current, E_PC_State next);
