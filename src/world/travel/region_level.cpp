#include "world/travel/region_level.h"

#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

int MonsterLevelIn(std::int32_t region) {
  const TableManager& tables = *TableManager::instance;
  int level = 0;
  for (const auto* spawn : tables.tableDataWorldMapRP.GetEnumerator()) {
    const auto* monster =
        spawn->regionCode == region ? tables.tableDataWorldMonster.GetData(spawn->monsterID) : nullptr;
    if (monster) level = std::max(level, monster->level);
  }
  return level;
}
