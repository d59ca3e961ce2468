#pragma once
#include "practice/world_service.h"

namespace practice {

struct Ranked {
  Player* player;
  const Hero* hero;
  std::uint64_t score;
};
using Ranking = std::vector<Ranked>; // the best first

// Ranks the players of a world by the score of their leaders. Leaves out those with a score of 0.
Ranking RankPlayers(const WorldService& world, std::uint16_t worldId,
                    const std::function<std::uint64_t(Player&)>& score);
// Returns 1 for the best player, or 0 if the player isn't in the ranking.
std::int32_t PlaceOf(const Player& player, const Ranking& ranking);

// Ranks the players by their points in the free battles of the season's first days.
Ranking RankFighters(const WorldService& world, std::uint16_t worldId, std::int64_t days);

std::uint64_t PowerOf(const Hero& hero);
std::uint64_t RaidPointsOf(Player& player, int group);

} // namespace practice
