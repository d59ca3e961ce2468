#pragma once
#include "practice/world_service.h"

struct TableDataResultRankBoardReward;

namespace practice {

// Rankings that reward their first places.
enum class RankBoard { Power = 1, GuildLevel, GuildWar, Raid };
std::vector<const TableDataResultRankBoardReward*> RewardsOf(RankBoard board, std::int32_t place);

// Calculates what a player's heroes gain from his guild's castle, his ranks and his tier in the arena.
// Returns true if anything has changed.
bool RefreshRankBonuses(WorldService& world, Player& player);
// Does the same, and notifies the client of a change.
void UpdateRankBonuses(WorldService& world, WorldClient& client);

} // namespace practice
