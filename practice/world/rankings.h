#pragma once
#include "practice/world_service.h"

namespace practice {

struct Ranked {
  Player* player;
  const Hero* hero;
  std::uint64_t score;
};
using Ranking = std::vector<Ranked>; // the best first

// The players of a world, each with his leader; without those who have no score.
Ranking RankPlayers(const WorldService& world, std::uint16_t worldId,
                    const std::function<std::uint64_t(Player&)>& score);
// 1 for the best; 0 for who isn't in it.
std::int32_t PlaceOf(const Player& player, const Ranking& ranking);

std::uint64_t PowerOf(const Hero& hero);
std::uint64_t RaidPointsOf(Player& player, int group);

} // namespace practice
