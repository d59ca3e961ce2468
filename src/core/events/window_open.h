#pragma once
#include "core/helpers/hook.h"

// Returns true while a window is open during which the hero doesn't move.
inline constinit Hook<bool()> IsWindowOpen;
