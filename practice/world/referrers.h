#pragma once
#include "practice/world_service.h"

// Who has brought whom into the game.
namespace practice {

// A player's number, which he hands on to friends, is his world's and then so many digits of his account's.
inline constexpr std::uint64_t accountsOfWorld = 10'000'000'000'000;
constexpr std::uint64_t NumberOf(std::uint16_t world, const Account& account) {
  return world * accountsOfWorld + account.id;
}

// Stores the player with that number as the referrer. Returns false if no other player of that world has the
// number, or if the two would be each other's referrers.
bool NameReferrer(WorldService& world, Player& player, const std::string& number);
// Returns the time at which the player named his referrer, in seconds since 1970, or 0 if he has none.
std::uint64_t ReferredAt(const Player& player);
std::shared_ptr<Player> ReferrerOf(const WorldService& world, Player& player); // null for most
std::vector<std::shared_ptr<Player>> BroughtBy(const WorldService& world, const Player& referrer);

} // namespace practice
