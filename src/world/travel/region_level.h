#pragma once
#include <cstdint>
#include <string>

// Levels of the weakest and the strongest monster of a region. Both are 0 if it has no monsters.
struct MonsterLevels {
  int lowest = 0, highest = 0;
};
MonsterLevels MonsterLevelsIn(std::int32_t region);

// Returns the question. Adds a warning if the region's monsters are much stronger than the hero.
std::string WithMonsterWarning(const std::string& question, std::int32_t region);
