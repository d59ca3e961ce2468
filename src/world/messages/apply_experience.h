#pragma once
#include <cstdint>

// The hero's new total, and the level-up that it brings. False for a level that there isn't.
bool ApplyExperience(int level, std::uint64_t totalExp);
