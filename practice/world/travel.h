#pragma once
#include "practice/world_service.h"

struct TableDataPortal;

// Ways from place to place. Each speaks to a town or to a field, wherever the guest's hero stands.
namespace practice {

void GoThrough(WorldService& world, const TableDataPortal& portal, WorldGuest& guest);
bool KnowsWayPoint(Player& player, std::int32_t point);
std::int32_t RegionOfWayPoint(std::int32_t point);
// For a teleport ticket. Where visits are counted one comes only by the way in.
void GoByTicket(WorldService& world, WorldGuest& guest, const RequestPacket& request, std::int32_t region,
                vector2 position);
void SendRegionWarp(WorldService& world, WorldGuest& guest, std::int32_t region, vector2 position);

} // namespace practice
