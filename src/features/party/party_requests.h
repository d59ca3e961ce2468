#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "protocol/wire/packet.h"

// A party's requests have one id for towns and another for fields: they are made with the first.

// By the scene that plays. Outside towns and open fields nothing is sent.
void SendByScene(RequestPacket&& request, WorldMap_CM_Protocol inField);
// By the scene's owner: also from dungeons and raids.
void SendByOwner(RequestPacket&& request, WorldMap_CM_Protocol inField);

// The search for partners, of which the server hears each beginning and each end. The classes that are
// wanted; 0 for any.
void BeginSearching(const std::array<std::uint32_t, 3>& classes);
void StopSearching();
void SettleSearch(); // ends one for a party that is full, or that somebody else leads
void PutOnBoard(const std::string& title); // the player's party

namespace CommonMethod {

void PartyJoin(const std::string& nickname); // invites a player

} // namespace CommonMethod
