// Costumes strengthen who has them, even unworn. Whichever way one comes or goes, he hears of it at once.
#include "practice/world/mounts.h"
#include "practice/world_service.h"
#include "tables/rows/kinds/item_kinds.h"

namespace practice {
namespace {

struct OwnCostumes {
  std::optional<std::vector<std::uint64_t>> known; // none before he has come: his load tells all
};

void FollowWardrobe(WorldService& world, WorldGuest& guest, double) {
  if (!guest.place) return; // out of a stage he hears of it on his way back
  Hero& hero = guest.player->Leader();
  std::vector<std::uint64_t> costumes;
  for (const auto& [id, piece] : hero.bag.pieces) {
    if (IsCostume(ItemKind{piece.equipType})) costumes.push_back(id);
  }
  auto& known = hero.Of<OwnCostumes>().known;
  const bool isNews = known && *known != costumes;
  known = std::move(costumes);
  if (isNews) TellStrength(world, guest);
}

const WorldFeature wardrobe([](WorldService& world) { world.OnUpdate(FollowWardrobe); });

} // namespace
} // namespace practice
