/*
 * Tells whether blocks keep two players, or a newcomer and a host's party, apart. Each pair is
 * checked in both directions, and members of the same party are let through first.
 */
#include "practice/world/friends/blocks.h"

#include "practice/chat_service.h"
#include "practice/world/party/party.h"

namespace practice {

bool AreApart(WorldService& world, Player& one, Player& other) {
  return world.chat.HasBlocked(one, other) || world.chat.HasBlocked(other, one);
}

bool IsShutOut(WorldService& world, Player& host, Player& newcomer) {
  const auto party = PartyOf(host);
  if (!party) return AreApart(world, host, newcomer);
  if (PartyOf(newcomer) == party) return false;
  return std::ranges::any_of(party->members,
                             [&](const auto& member) { return AreApart(world, *member, newcomer); });
}

} // namespace practice
