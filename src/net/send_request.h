#pragma once

struct RequestPacket;

// Sends the request to the game server. Does nothing if the client is offline. Use AskOnce for requests that
// cost something, or a second tap pays twice.
void SendRequest(RequestPacket& request);
void SendRequest(RequestPacket&& request);
