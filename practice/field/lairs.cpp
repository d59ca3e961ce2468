/*
 * Finds the map point that belongs to a portal, takes the monster placed there, and reports an
 * empty lair if that monster neither lives in the portal's arrival region for this player nor
 * awaits him there.
 */
#include "practice/field/lairs.h"

#include "practice/field/monsters.h"
#include "practice/field/random_bosses.h"
#include "practice/shared_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"

namespace practice {

namespace {

const TwoKeyTable<TableDataBaseMapObject> mapPointTable("Kestrix/BaseMapObject");

} // namespace

bool LeadsToEmptyLair(WorldService& world, const Player& player, std::int32_t portalId) {
  const auto points = mapPointTable->GetAllList();
  const auto lair = std::ranges::find(points, portalId, &TableDataBaseMapObject::world_potal_id);
  const auto* monster = lair == points.end() ? nullptr : monsterTable->GetData((*lair)->monster_id);
  // A portal without a map point, or with a monster of class 0, doesn't count.
  if (!monster || monster->monsterclass == 0) return false;
  const std::int32_t region = portalTable.Row(portalId).arrival_region;
  return !LivesIn(world, player, region, monster->reference_id) &&
         !AwaitsHunter(world, player, region, monster->reference_id);
}

} // namespace practice
