#include "player/stats/unit_stat_records.h"

#include "tables/rows/collection_tables.h"
#include "tables/table_manager.h"

DropOrbInfo::DropOrbInfo(std::int32_t orbID, float orbChance) : id(orbID), chance(orbChance) {
  const auto tables = TableManager::instance;
  const auto* orb = tables ? tables->tableDataOrbInfo.GetData(orbID) : nullptr;
  if (!orb) return;
  orbType = orb->type;
  power = orb->mount;
}
