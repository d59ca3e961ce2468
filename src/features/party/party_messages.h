#pragma once
#include "net/err_packet.h"
#include "protocol/wire/packet.h"

// The connection was lost: if the party goes on, the player is told of it anew.
void ForgetParty();
// A refusal that ends what he took for granted.
void EndPartyRequest(WorldMap_CM_Protocol request, E_ERR_PACKET error);
