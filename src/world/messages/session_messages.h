#pragma once

class PacketHandlers;
struct Receive_CharacterChange;
struct Receive_Tutorial_List;

// Handlers that every connection needs from the sign-in on: keep-alive, the reason for a disconnection, push
// settings and attendance.
void AddSessionHandlers(PacketHandlers& handlers);
// Signs in at the place where the player has left the game. If he chooses another hero, he changes to that
// hero's town later, in FollowCharacter.
void CheckInHere();
void FollowCharacter(const Receive_CharacterChange& change);
// Stores which tutorials the player has seen. The server sends this at the sign-in and in single play.
void KeepTutorials(const Receive_Tutorial_List& list);
