#pragma once
#include "practice/world_service.h"

struct TableDataPortal;

// Ways from place to place. They work in towns and in fields.
namespace practice {

void GoThrough(WorldService& world, const TableDataPortal& portal, WorldClient& client);
bool KnowsWayPoint(Player& player, std::int32_t point);
std::int32_t RegionOfWayPoint(std::int32_t point);
// Brings the player to another one's place for a teleport ticket. Refuses the request without taking the
// ticket if the player can't get into that place.
void GoByTicket(WorldService& world, WorldClient& client, const RequestPacket& request, std::int32_t region,
                std::uint32_t channel, vector2 position);
// `townChannel` is only used for the town; 0: the usual one.
void SendRegionWarp(WorldService& world, WorldClient& client, std::int32_t region, vector2 position,
                    std::uint32_t townChannel = 0);

} // namespace practice
