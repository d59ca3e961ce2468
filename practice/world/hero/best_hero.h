#pragma once
#include "practice/realm.h"

// What counts for an account, such as a contest or an achievement, goes by the best of its heroes. Don't ask
// `player.Leader()` for that: it would depend on the hero whom the player happens to play.
namespace practice {

// Returns the player's hero with the highest score. The player must have heroes.
auto& BestHero(auto& player, auto score) {
  return *std::ranges::max_element(player.heroes, {}, score);
}

// Returns the highest score that one of the player's heroes has.
auto BestScore(auto& player, auto score) {
  return score(BestHero(player, score));
}

inline int HighestLevel(const Player& player) {
  return BestScore(player, [](const Hero& hero) { return hero.Level(); });
}

} // namespace practice
