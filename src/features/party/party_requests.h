#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "protocol/wire/packet.h"

// Requests about the party have one id for towns and another for fields. Create them with the id for towns,
// and pass the other id as `inField`.

// Chooses the id by the scene that is being played. Sends nothing outside towns and open fields.
void SendByScene(RequestPacket&& request, WorldMap_CM_Protocol inField);
// Chooses the id by the owner of the scene, so it also works in dungeons and raids.
void SendByOwner(RequestPacket&& request, WorldMap_CM_Protocol inField);

// `BeginSearching` and `StopSearching` start and end the search for partners, and notify the server.
// `classes` are the classes that the player wants; 0 stands for any.
void BeginSearching(const std::array<std::uint32_t, 3>& classes);
void StopSearching();
void SettleSearch(); // ends one for a party that is full, or that somebody else leads
void PutOnBoard(const std::string& title); // the player's party

namespace CommonMethod {

void PartyJoin(const std::string& nickname); // invites a player

} // namespace CommonMethod
