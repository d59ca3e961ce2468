#pragma once
#include <cstdint>

#include "core/helpers/hook.h"

// Stores the hero's new experience, and shows a level-up if he has reached one. Returns false if the tables
// don't have that level.
inline constinit Hook<bool(int level, std::uint64_t totalExp)> ApplyExperience;
