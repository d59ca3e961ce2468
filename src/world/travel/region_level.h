#pragma once
#include <cstdint>

// Levels of the weakest and the strongest monster of a region. Both are 0 if it has no monsters.
struct MonsterLevels {
  int lowest = 0, highest = 0;
};
MonsterLevels MonsterLevelsIn(std::int32_t region);
