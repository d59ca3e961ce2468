#pragma once

class PacketHandlers;
struct Receive_CharacterChange;
struct Receive_Tutorial_List;

// Handlers that every connection needs from the sign-in on: keep-alive, the reason for a disconnection, push
// settings and attendance.
void AddSessionHandlers(PacketHandlers& handlers);
// Checks in at the world server from the scene in which the player chooses a hero. If he came there from a
// field or a guild lobby, checks in for that place, or else for a town.
void CheckInHere();
// Connects to the server of the town that the newly chosen hero enters.
void FollowCharacter(const Receive_CharacterChange& change);
// Stores which tutorials the player has seen. The server sends this at the sign-in and in single play.
void KeepTutorials(const Receive_Tutorial_List& list);
