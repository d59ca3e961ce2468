#pragma once

struct RequestPacket;

// Sends the request to the game server. Does nothing if the client is offline.
void SendRequest(RequestPacket& request);
void SendRequest(RequestPacket&& request);
