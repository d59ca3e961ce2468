#pragma once
#include "practice/realm.h"
#include "tables/known_ids.h"

struct TableDataSceneInfo;

namespace practice {

class WorldService;
struct WorldClient;

enum class PlaceKind { Town, Field };

// One channel of a region in one world. Heroes in the same place can see one another. Features store what
// belongs to the place, such as its monsters, in `Of<State>()`.
struct Place : FeatureStates {
  Place(std::uint16_t world, std::int32_t region, std::uint32_t channel)
      : world(world), region(region), channel(channel) {}

  const TableDataSceneInfo& Scene() const;
  PlaceKind Kind() const;
  // Returns the id that fits the place: many messages have one id in towns and another in fields.
  WorldMap_SM_Protocol Either(WorldMap_SM_Protocol inTown, WorldMap_SM_Protocol inField) const {
    return Kind() == PlaceKind::Town ? inTown : inField;
  }
  std::shared_ptr<Player> Find(std::uint32_t objectId) const;

  std::uint16_t world;
  std::int32_t region;
  std::uint32_t channel;
  std::vector<std::shared_ptr<Player>> present; // including bots
};

// How a kind of place shows its heroes. Towns and fields do so with different messages, and to different
// clients.
struct PlaceRules {
  using Show = std::function<void(WorldService&, Place&, const Player&)>;

  // Sends what a client needs after a check-in, unless it only reconnects.
  std::function<void(WorldService&, WorldClient&)> welcome;
  // `showLook` sends the hero's whole record to the other clients: when he comes, and each time it changes.
  Show showLook, showComing, showMove, showLeaving;
};

// Returns true if every player may enter the region at any time: towns and the fields around them.
bool IsOpen(std::int32_t region);
// Returns the point where heroes start in the region.
vector2 StartOf(std::int32_t region);
float Distance(vector2 from, vector2 to);

} // namespace practice
