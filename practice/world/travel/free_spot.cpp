/*
 * Adjusts the position at which a hero is about to appear, either away from other heroes or out of
 * a gate. Both functions only compute a position and move nobody.
 */
#include "practice/world/travel/free_spot.h"

#include "practice/field/steering.h"
#include "practice/shared_tables.h"

namespace practice {

vector2 FreeSpot(WorldService& world, const Player& comer, std::int32_t region, vector2 spot) {
  constexpr float ownRoom = 1, step = 1.5f; // metres
  constexpr std::array<vector2, 4> ways{{{0, -1}, {1, 0}, {-1, 0}, {0, 1}}};
  const auto isFree = [&](vector2 place) {
    return std::ranges::none_of(world.Playing(), [&](const WorldClient& client) {
      const Player& other = *client.player;
      // The comer doesn't block himself, and heroes of other worlds or regions don't count.
      return &other != &comer && other.world == comer.world && other.whereabouts &&
             other.whereabouts->region == region && Distance(other.location.position, place) < ownRoom;
    });
  };
  if (isFree(spot)) return spot;
  // A step of 1.5 metres exceeds the 1 metre of room, so whoever stands on the spot doesn't block
  // its neighbours. If all four are taken, heroes overlap.
  for (const vector2 way : ways) {
    if (const vector2 beside = Ahead(spot, way, step); isFree(beside)) return beside;
  }
  return spot;
}

vector2 OutsideGates(std::int32_t region, vector2 spot) {
  constexpr float insideGate = 5; // metres
  for (const TableDataPortal* gate : portalTable->GetDatas()) {
    const TableDataPortal* wayBack = portalTable->GetData(gate->targetPortalIndex);
    // Only a gate whose target portal leads back into this region has a point in front of it: the
    // end of that way back.
    if (gate->departure_region == region && wayBack && wayBack->arrival_region == region &&
        Distance({gate->startPos.x, gate->startPos.z}, spot) < insideGate)
      return {wayBack->endPos.x, wayBack->endPos.z};
  }
  return spot;
}

} // namespace practice
