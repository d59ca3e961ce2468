#pragma once
#include "practice/world_service.h"

struct TableDataResultRankBoardReward;

namespace practice {

// The rankings that reward their first places.
enum class RankBoard { Power = 1, GuildLevel, GuildWar, Raid };
std::vector<const TableDataResultRankBoardReward*> RewardsOf(RankBoard board, std::int32_t place);

// What the castle of his guild, his ranks and his tier in the arena give a player's heroes, as all that
// stands now.
void Honour(WorldService& world, WorldGuest& guest);

} // namespace practice
