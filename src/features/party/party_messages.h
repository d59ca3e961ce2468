#pragma once
#include "net/err_packet.h"
#include "protocol/wire/packet.h"

// Call this after the connection was lost. If the party still exists, the server sends it again.
void ForgetParty();
// Handles a refused request: ends the search or the party if the refusal means that.
void EndPartyRequest(WorldMap_CM_Protocol request, E_ERR_PACKET error);
