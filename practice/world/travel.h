#pragma once
#include "practice/world_service.h"

struct TableDataPortal;

// Ways from place to place. Each speaks to a town or to a field, wherever the guest's hero stands.
namespace practice {

void GoThrough(WorldService& world, const TableDataPortal& portal, WorldGuest& guest);
bool KnowsWayPoint(Player& player, std::int32_t point);
void SendRegionWarp(WorldService& world, WorldGuest& guest, std::int32_t region, vector2 position);

} // namespace practice
