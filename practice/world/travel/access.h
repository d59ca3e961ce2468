#pragma once
#include "practice/world_service.h"

// Says which regions a player may enter. Every way into a region asks this before it takes a price.
namespace practice {

// Returns why the player can't enter the region at present, whichever way he takes, or `nullopt` if he can.
// Always allows moves within the player's present region.
std::optional<Refusal> WhyClosed(WorldService& world, Player& player, std::int32_t region);
// The same for tickets and the map, which don't lead into regions with an entrance of their own: dungeons
// behind a portal, and regions that count their entries.
std::optional<Refusal> WhyNotByTicket(WorldService& world, Player& player, std::int32_t region);

} // namespace practice
