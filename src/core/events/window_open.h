#pragma once
#include "core/helpers/hook.h"

// Returns true while a window is open behind which the hero stands still.
inline constinit Hook<bool()> IsWindowOpen;
