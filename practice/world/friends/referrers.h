#pragma once
#include "practice/world_service.h"

// Players who have invited other players to the game.
namespace practice {

inline constexpr std::uint64_t accountsOfWorld = 10'000'000'000'000;
// Returns the player's number, which he gives to friends. It consists of the world and the account's id.
constexpr std::uint64_t NumberOf(std::uint16_t world, const Account& account) {
  return world * accountsOfWorld + account.id;
}

// Stores the player with that number as the referrer. Returns false if no other player of that world has the
// number, or if the two would be each other's referrers.
bool NameReferrer(WorldService& world, Player& player, const std::string& number);
// Returns the time at which the player named his referrer, in seconds since 1970, or 0 if he has none.
std::uint64_t ReferredAt(const Player& player);
// Returns the player's referrer, or null if he has named none.
std::shared_ptr<Player> ReferrerOf(const WorldService& world, Player& player);
std::vector<std::shared_ptr<Player>> BroughtBy(const WorldService& world, const Player& referrer);

} // namespace practice
