#pragma once

class PacketHandlers;
struct Receive_Tutorial_List;

// What every connection answers in the same way, from the sign-in on: keep-alive, the notice of its end, push
// settings and attendance.
void AddSessionHandlers(PacketHandlers& handlers);
// With the server of a town or of a field, whichever it is, while none of them plays.
void CheckInHere();
// Which tutorials the player has seen; told at the sign-in and in single play.
void KeepTutorials(const Receive_Tutorial_List& list);
