/*
 * Picks the stone that the hero should head for next. The portal must lie in the loaded region and
 * lead to a dungeon with an opening condition; then the world map spawns are filtered by region,
 * entry monster and broken state, and the closest one is kept.
 */
#include "world/travel/seal_stones.h"

#include "core/global_util.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_dungeon_info.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_seal_stone.h"

const TableDataWorldMapRP* NextSealStone(std::int32_t portal) {
  const TableManager& tables = *TableManager::instance;
  const auto* gate = tables.tableDataPortal.GetData(portal);
  const bool isHere = gate && gate->departure_region == GlobalUtil::GetApplicationLoaded_Region();
  const auto* condition =
      isHere && gate->dungeonID > 0 ? tables.GetRaidOpenCondition(gate->departure_region) : nullptr;
  const auto hero = FieldHero();
  const auto window = UI_WorldMap_SealStone::instance;
  if (!condition || !hero || (window && window->SecondsOpen() > 0)) return nullptr;

  const auto* dungeon = hero->Get_DungeonInfo(gate->dungeonID);
  // after the dungeon was open, all stones are whole again
  const auto isBroken = [dungeon](std::int32_t spawn) {
    // Without a record of this dungeon no stone counts as broken, so each matching spawn stays a
    // candidate.
    return dungeon && !dungeon->isOpen &&
           std::ranges::any_of(dungeon->Bonginseok, [spawn](const auto& stone) {
             return stone.zenID == spawn && stone.terminated;
           });
  };
  const TableDataWorldMapRP* nearest = nullptr;
  float shortest = 0;
  for (const auto* spawn : tables.tableDataWorldMapRP.GetEnumerator()) {
    if (spawn->regionCode != condition->region_code || !condition->IsEntryMonster(spawn->monsterID) ||
        isBroken(spawn->reference_id))
      continue;
    // The stone is put at height 0, so the hero's height adds the same amount to each comparison.
    // This changes the distances, but not which stone is nearest.
    const Vec3 place(spawn->respawnX, 0, spawn->respawnZ);
    const float distance = glm::distance(place, hero->Object().Position());
    // Testing `nearest` first keeps the initial 0 in `shortest` from beating the first stone. On a
    // tie the earlier row stays: of the distances 12, 7 and 7, the second is returned.
    if (nearest && distance >= shortest) continue;
    nearest = spawn;
    shortest = distance;
  }
  return nearest;
}
