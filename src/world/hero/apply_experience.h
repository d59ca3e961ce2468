#pragma once
#include <cstdint>

// Stores the hero's new experience, and shows a level-up if he has reached one. Returns false if the tables
// don't have that level.
bool ApplyExperience(int level, std::uint64_t totalExp);
