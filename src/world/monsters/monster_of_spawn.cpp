/*
 * Finds the monster behind a spawn id: the map's spawns are searched first, then the random boss
 * regions, so the first table wins.
 */
#include "world/monsters/monster_of_spawn.h"

#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"

std::optional<std::int32_t> MonsterIdOfSpawn(std::int32_t zenID) {
  const TableManager& tables = *TableManager::instance;
  if (const auto* spawn = tables.tableDataWorldMapRP.GetData(zenID)) return spawn->monsterID;
  if (const auto* boss = tables.tableDataRandomBossRegion.GetData(zenID)) return boss->boss_id;
  return {};
}
