#pragma once
#include <vector>

struct TableDataQuestAchieve;

// Achievements of which each begins when the one before it is rewarded.
using AchievementChain = std::vector<const TableDataQuestAchieve*>;

// All of the table, in its order. A second one after the same achievement belongs to none.
std::vector<AchievementChain> AchievementChains();
