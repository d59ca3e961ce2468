#pragma once
#include <vector>

struct TableDataQuestAchieve;

// Achievements that follow one another. Each begins when the player has claimed the reward of the one before.
using AchievementChain = std::vector<const TableDataQuestAchieve*>;

// Returns all chains, in the order of the table. If several achievements follow the same one, only the first
// belongs to the chain.
std::vector<AchievementChain> AchievementChains();
