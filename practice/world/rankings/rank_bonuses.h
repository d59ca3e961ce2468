#pragma once
#include "practice/world_service.h"

struct TableDataResultRankBoardReward;

namespace practice {

// Rankings that reward their first places.
enum class RankBoard { Power = 1, GuildLevel, GuildWar, Raid };
std::vector<const TableDataResultRankBoardReward*> RewardsOf(RankBoard board, std::int32_t place);

// Calculates what a player's heroes gain from his guild's castle, his ranks and his tier in the arena.
// Notifies the client if anything has changed.
void UpdateRankBonuses(WorldService& world, WorldClient& client);

} // namespace practice
