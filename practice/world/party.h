#pragma once
#include "practice/world_service.h"
#include "protocol/social/party.h"

namespace practice {

// Players who travel and fight together, with clients or without. The first leads.
struct Party {
  static constexpr std::size_t mostMembers = 4;

  std::uint64_t id = 0;
  std::vector<std::shared_ptr<Player>> members;
};

// Null for who is alone.
std::shared_ptr<Party> PartyOf(Player& player);
bool Leads(Player& player); // also nobody but himself

// Brings the newcomer into the host's party, which may begin with him. False when there is no room, or when
// he has a party already.
bool JoinParty(WorldService& world, const std::shared_ptr<Player>& host,
               const std::shared_ptr<Player>& newcomer);
// A party without clients, or of one, ends.
void LeaveParty(WorldService& world, const std::shared_ptr<Player>& member, ePARTYLEAVE_TYPE reason);
// For a client that enters a scene, and has forgotten its party.
void SendParty(WorldService& world, WorldGuest& guest);

// The first of the server's own people in the guest's party; null when there is none.
std::shared_ptr<Player> CompanionOf(const WorldGuest& guest);

enum class PartyMove { Alone, Asked, Busy };
// Asks all members who stand there whether they come along through the portal. Warps them once all agree, or
// those who agreed when the time to answer is up.
PartyMove AskPartyToMove(WorldService& world, const std::shared_ptr<Player>& starter, Place& place,
                         std::int32_t portalId,
                         const std::function<void(WorldGuest&)>& warp); // party_moves.cpp
// Takes the member out of a move that is being asked for, when he has left the party or the place. The others
// no longer wait for his answer.
void LeavePartyMove(WorldService& world, const Party& party, const std::shared_ptr<Player>& member);

} // namespace practice
