#pragma once
#include "practice/world_service.h"

struct TableDataPortal;

// Ways from place to place. They work in towns and in fields.
namespace practice {

void GoThrough(WorldService& world, const TableDataPortal& portal, WorldClient& client);
bool KnowsWayPoint(Player& player, std::int32_t point);
std::int32_t RegionOfWayPoint(std::int32_t point);
// Brings the player there for a teleport ticket. Refuses regions that count their visits, since those may
// only be entered through their portal.
void GoByTicket(WorldService& world, WorldClient& client, const RequestPacket& request, std::int32_t region,
                vector2 position);
void SendRegionWarp(WorldService& world, WorldClient& client, std::int32_t region, vector2 position);

} // namespace practice
