// Costumes give stats even if they aren't worn. Notifies the client whenever a costume is added or removed,
// for whatever reason.
#include "practice/world/hero/mounts.h"
#include "practice/world_service.h"
#include "tables/rows/kinds/item_kinds.h"

namespace practice {
namespace {

struct OwnCostumes {
  // `nullopt` until the hero has entered a place, where the client loads his stats.
  std::optional<std::vector<std::uint64_t>> known;
};

void FollowWardrobe(WorldService& world, WorldClient& client, double) {
  if (!client.place) return; // after a stage, the client is notified when the hero is back
  Hero& hero = client.player->Leader();
  std::vector<std::uint64_t> costumes;
  for (const auto& [id, piece] : hero.bag.pieces) {
    if (IsCostume(ItemKind{piece.equipType})) costumes.push_back(id);
  }
  auto& known = hero.Of<OwnCostumes>().known;
  const bool isNews = known && *known != costumes;
  known = std::move(costumes);
  if (isNews) SendStrength(world, client);
}

const WorldFeature wardrobe([](WorldService& world) { world.OnUpdate(FollowWardrobe); });

} // namespace
} // namespace practice
