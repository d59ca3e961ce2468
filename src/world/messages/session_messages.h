#pragma once

class PacketHandlers;

// What every connection answers in the same way, from the sign-in on: keep-alive, the notice of its end, push
// settings and attendance.
void AddSessionHandlers(PacketHandlers& handlers);
