#include "practice/world/travel/free_spot.h"

#include "practice/field/steering.h"

namespace practice {

vector2 FreeSpot(WorldService& world, const Player& comer, std::int32_t region, vector2 spot) {
  constexpr float ownRoom = 1, step = 1.5f; // metres
  constexpr std::array<vector2, 4> ways{{{0, -1}, {1, 0}, {-1, 0}, {0, 1}}};
  const auto isFree = [&](vector2 place) {
    return std::ranges::none_of(world.Playing(), [&](const WorldClient& client) {
      const Player& other = *client.player;
      return &other != &comer && other.world == comer.world && other.whereabouts &&
             other.whereabouts->region == region && Distance(other.location.position, place) < ownRoom;
    });
  };
  if (isFree(spot)) return spot;
  for (const vector2 way : ways) {
    if (const vector2 beside = Ahead(spot, way, step); isFree(beside)) return beside;
  }
  return spot;
}

} // namespace practice
