#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "net/ask_once.h"

// Requests about the party have one id for towns and another for fields. Create them with the id for towns,
// and pass the other id as `inField`.

// Sends the request with the id for the present town or open field. Sends nothing in other scenes.
void SendByScene(RequestPacket&& request, WorldMap_CM_Protocol inField);
// Sends the request with the id for towns if the player is in a town. Everywhere else, also in dungeons and
// raids, uses `inField`.
void SendByOwner(RequestPacket&& request, WorldMap_CM_Protocol inField);

// `BeginSearching` and `StopSearching` start and end the search for partners, and notify the server.
// `classes` are the classes that the player wants; 0 stands for any.
void BeginSearching(const std::array<std::uint32_t, 3>& classes);
void StopSearching();
void SettleSearch(); // ends the search if the party is full, or if another member leads it
