#pragma once
#include <cstdint>
#include <string_view>

enum class WorldMap_CM_Protocol : std::uint32_t;
struct Receive_PortalWarp;
struct Receive_RegionWarp;
struct SOCKADDR_INET;

// How town, field and single play leave their server.

inline constexpr double warpSeconds = 1.5;

// Who leaves the server for a place that the tables don't know would never arrive.
bool LeadsToScene(const Receive_RegionWarp& warp);
bool LeadsToScene(const Receive_PortalWarp& warp);
std::string_view TooltipOf(const Receive_RegionWarp& warp);
// Sends that request, and tells the player the text of the key.
void CheckOut(WorldMap_CM_Protocol request, std::string_view tooltip);
void ChangeServer(const SOCKADDR_INET& address);
// Asks a town's server for a place in the field of that map.
void ReserveField(int map);
// Before he sets out for a party's dungeon.
void NoteDungeonEntry();
