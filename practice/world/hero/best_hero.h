#pragma once
#include "practice/realm.h"

// Contests, achievements and everything else that counts for a whole account use the account's best hero.
// Don't use `player.Leader()` for them: the result would change each time the player plays another hero.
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
