#pragma once

struct RequestPacket;

// To the game server. Does nothing while the client is offline.
void SendRequest(RequestPacket& request);
void SendRequest(RequestPacket&& request);
