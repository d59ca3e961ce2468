#pragma once

// Tells whether the player is in a hard-core world, which has tables of its own. The code that knows the
// player's world sets this function.
inline bool (*isInHardCoreWorld)() = nullptr;
