#pragma once

struct RequestPacket;

// Sends the request to the game server. Does nothing if the client is offline. Logs an error if the player
// has caused a request that costs something. Send those with AskOnce, or a second tap pays twice.
void SendRequest(RequestPacket& request);
void SendRequest(RequestPacket&& request);
