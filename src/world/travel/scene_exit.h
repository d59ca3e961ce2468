#pragma once
#include <cstdint>
#include <string_view>

enum class WorldMap_CM_Protocol : std::uint32_t;
struct Receive_PortalWarp;
struct Receive_RegionWarp;
struct SOCKADDR_INET;

// Functions for leaving the server of a town, of a field or of single play.

inline constexpr double warpSeconds = 1.5;

// Returns true if the tables have the destination. Check this before leaving the server, or the hero never
// arrives.
bool LeadsToScene(const Receive_RegionWarp& warp);
bool LeadsToScene(const Receive_PortalWarp& warp);
std::string_view TooltipOf(const Receive_RegionWarp& warp);
// Sends the request to leave, and shows the player the text with the key `tooltip`.
void CheckOut(WorldMap_CM_Protocol request, std::string_view tooltip);
void ChangeServer(const SOCKADDR_INET& address);
// Asks a town's server for a place in the field with that map.
void ReserveField(int map);
// Call this before the hero leaves for his party's dungeon.
void NoteDungeonEntry();
