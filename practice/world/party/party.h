#pragma once
#include "practice/world_service.h"
#include "protocol/social/party.h"

namespace practice {

// Players and bots who travel and fight together. The first member leads.
struct Party {
  static constexpr std::size_t mostMembers = 4;

  std::uint64_t id = 0; // differs from the keys of players, too: both number the channels of dungeons
  std::vector<std::shared_ptr<Player>> members;
  double hostSeenAt = 0; // when the host was last online, by the server's uptime
};

// Returns null if the player has no party.
std::shared_ptr<Party> PartyOf(const Player& player);
bool Leads(Player& player); // also true if the player has no party

// Adds the newcomer to the host's party, or starts one for both. Returns false if the party is full or if the
// newcomer has a party.
bool JoinParty(WorldService& world, const std::shared_ptr<Player>& host,
               const std::shared_ptr<Player>& newcomer);
// Removes the member. The party ends if only one member or only bots are left.
void LeaveParty(WorldService& world, const std::shared_ptr<Player>& member, ePARTYLEAVE_TYPE reason);
// Sends the party again to a client that enters a scene, since it forgets the party there.
void SendParty(WorldService& world, WorldClient& client);
// Call this when the player's hero has left his place: the client forgets the question then. Does nothing if
// the player has agreed already.
void DeclineInvitation(WorldService& world, const std::shared_ptr<Player>& invited);

// Returns the first bot in the client's party, or null if there is none.
std::shared_ptr<Player> CompanionOf(const WorldClient& client);

enum class PartyMove { Alone, Asked, Busy };
// Asks all members in the place whether they come along through the portal. Warps them when all have agreed.
// When the time to answer is up, warps those who have agreed.
PartyMove AskPartyToMove(WorldService& world, const std::shared_ptr<Player>& starter, Place& place,
                         std::int32_t portalId,
                         const std::function<void(WorldClient&)>& warp); // party_moves.cpp
// Call this when a member leaves his party or the place while the others are being asked. They no longer wait
// for his answer.
void LeavePartyMove(WorldService& world, const Party& party, const std::shared_ptr<Player>& member);

} // namespace practice
