#pragma once
#include <cstdint>
#include <string_view>

enum class WorldMap_CM_Protocol : std::uint32_t;
struct SOCKADDR_INET;

// How town, field and single play leave their server.

inline constexpr std::uint16_t toPartyChannel = 3; // a kind of warp
inline constexpr double warpSeconds = 1.5;

// Sends that request, and tells the player the text of the key.
void CheckOut(WorldMap_CM_Protocol request, std::string_view tooltip);
void ChangeServer(const SOCKADDR_INET& address);
