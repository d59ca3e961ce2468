#pragma once
#include "practice/realm.h"
#include "tables/known_ids.h"

struct TableDataSceneInfo;

namespace practice {

class WorldService;
struct WorldGuest;

enum class PlaceKind { Town, Field };

// One channel of a region in one world: those in it can see one another. Features keep what lives there, such
// as monsters, in Of<State>().
struct Place : FeatureStates {
  Place(std::uint16_t world, std::int32_t region, std::uint32_t channel)
      : world(world), region(region), channel(channel) {}

  const TableDataSceneInfo& Scene() const;
  PlaceKind Kind() const;
  // Many messages have one id in towns and another in fields.
  WorldMap_SM_Protocol Either(WorldMap_SM_Protocol inTown, WorldMap_SM_Protocol inField) const {
    return Kind() == PlaceKind::Town ? inTown : inField;
  }
  std::shared_ptr<Player> Find(std::uint32_t objectId) const;

  std::uint16_t world;
  std::int32_t region;
  std::uint32_t channel;
  std::vector<std::shared_ptr<Player>> present; // bots too
};

// Towns and fields tell the same happenings in messages of their own. Who hears of them is the rule's to say.
struct PlaceRules {
  using Show = std::function<void(WorldService&, Place&, const Player&)>;

  // What a client gets unasked after a check-in that is no reconnect.
  std::function<void(WorldService&, WorldGuest&)> welcome;
  Show showComing, showMove, showLeaving;
};

// Whether everybody may come there at any time: the town and the fields around it.
bool IsOpen(std::int32_t region);
// The middle of a region, where heroes begin.
vector2 StartOf(std::int32_t region);
float Distance(vector2 from, vector2 to);

} // namespace practice
