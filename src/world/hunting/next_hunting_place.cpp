/*
 * Picks the spot to which a hunting hero can move on. It collects the spawn rows of the stored
 * region, sorts them by distance on the ground and takes the nearest one that suits the player's
 * level and belongs to a pack. That spot is then turned into a position on the navigation mesh.
 */
#include "world/hunting/next_hunting_place.h"

#include "core/global_util.h"
#include "engine/host/store.h"
#include "player/account/user_info.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

namespace {

using Spawn = TableDataWorldMapRP;

Vec2 PlaceOf(const Spawn& spawn) {
  return {spawn.respawnX, spawn.respawnZ};
}

// Returns true if several monsters of the same kind live around that place. Bosses and guardians live alone.
bool IsInPack(const Spawn& spawn, const std::vector<const Spawn*>& spawns) {
  constexpr std::ptrdiff_t pack = 4;
  constexpr float width = 20;
  // The spawn counts itself, being in the list at distance 0, so three others of its kind are
  // enough.
  return std::ranges::count_if(spawns, [&spawn](const Spawn* other) {
           return other->monsterID == spawn.monsterID &&
                  glm::distance(PlaceOf(*other), PlaceOf(spawn)) < width;
         }) >= pack;
}

} // namespace

std::optional<Vec3> NextHuntingPlace(const Vec3& hero, float reach) {
  constexpr float neighbourhood = 100; // half of a field's width
  const TableManager& tables = *TableManager::instance;
  const auto distanceTo = [here = Vec2(hero.x, hero.z)](const Spawn* spawn) {
    return glm::distance(PlaceOf(*spawn), here);
  };
  std::vector<const Spawn*> spawns;
  for (const Spawn* spawn : tables.tableDataWorldMapRP.GetDatas()) {
    if (spawn->regionCode == Store().GetInt("RegionCode")) spawns.push_back(spawn);
  }
  std::ranges::sort(spawns, {}, distanceTo);
  // After the sort the front is the nearest spawn, so one comparison speaks for all of them. The
  // test for an empty list comes first, since front() needs an element.
  if (spawns.empty() || distanceTo(spawns.front()) < reach) return {};
  const auto next = std::ranges::find_if(spawns, [&](const Spawn* spawn) {
    const auto* monster = tables.tableDataWorldMonster.GetData(spawn->monsterID);
    return monster && monster->level <= UserInfo::instance().GetLevel() && IsInPack(*spawn, spawns);
  });
  if (next == spawns.end() || distanceTo(*next) > neighbourhood) return {};
  const Vec2 place = PlaceOf(**next);
  // Vec2 holds the world's x and z, so place.y is the z coordinate.
  return GlobalUtil::GetNavMeshPosition(place.x, place.y);
}
