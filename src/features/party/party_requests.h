#pragma once
#include <string>

#include "protocol/wire/packet.h"

// A party's requests have one id for towns and another for fields: they are made with the first.

// By the scene that plays. Outside towns and open fields nothing is sent.
void SendByScene(RequestPacket&& request, WorldMap_CM_Protocol inField);
// By the scene's owner: also from dungeons and raids.
void SendByOwner(RequestPacket&& request, WorldMap_CM_Protocol inField);

void StopSearching(); // for partners
void PutOnBoard(const std::string& title); // the player's party
