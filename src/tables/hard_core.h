#pragma once

// A hard-core world has tables of its own. Whoever knows in which one the player is answers this.
inline bool (*isInHardCoreWorld)() = nullptr;
