#pragma once
#include <cstdint>

// Returns the level of the strongest monster that lives in the region, or 0 if none does.
int MonsterLevelIn(std::int32_t region);
