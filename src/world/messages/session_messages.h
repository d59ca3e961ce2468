#pragma once

class PacketHandlers;
struct Receive_CharacterChange;
struct Receive_Tutorial_List;

// What every connection answers in the same way, from the sign-in on: keep-alive, the notice of its end, push
// settings and attendance.
void AddSessionHandlers(PacketHandlers& handlers);
// Who chooses another hero still stands where he has left the game, until he follows the new one to the town.
void CheckInHere();
void FollowCharacter(const Receive_CharacterChange& change);
// Which tutorials the player has seen; told at the sign-in and in single play.
void KeepTutorials(const Receive_Tutorial_List& list);
