#pragma once

struct RequestPacket;

// A start costs an entry, so the server is asked for one at a time: until it has refused that, or the stage
// has replaced the scene that asked.
bool StartIsAwaited();
void RequestStart(RequestPacket&& request);
