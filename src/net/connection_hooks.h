#pragma once
#include <cstdint>
#include <memory>

#include "core/helpers/hook.h"

enum class SingleDungeonType : std::int32_t;
struct ReceivePacket;

// Hooks that the connection calls to use windows and scenes. Higher directories define the hooks.

inline constinit Hook<void()> AskToReconnect;
inline constinit Hook<void()> TellServerUnreachable; // shows a popup that leads to the sign-in
inline constinit Hook<bool()> IsExitPopupOpen;
inline constinit Hook<void()> UncoverScene; // the cover of a loading scene would hide the notice
inline constinit Hook<void()> LoadSignIn;
// Returns true in a town or field to which the player's hero has yet to come.
inline constinit Hook<bool()> IsHeroMissing;
// Handles the messages that come before the hero enters a scene.
inline constinit Hook<void(const std::shared_ptr<ReceivePacket>&)> HandleSignInPacket;
// Called before the client connects to the server for single play. Stores which kind of dungeon the player
// enters.
inline constinit Hook<void(SingleDungeonType)> EnterSinglePlay;
inline constinit Hook<void(const std::shared_ptr<ReceivePacket>&)> HandleSinglePlayPacket;
