/*
 * Fills a drop orb from its id, with type and power copied from the orb table, or 0 when the
 * tables or the row are missing.
 */
#include "tables/unit_stats.h"

#include "tables/rows/collection_tables.h"
#include "tables/table_manager.h"

void DropOrbInfo::Initialize(std::int32_t orbID, float orbChance) {
  id = orbID;
  chance = orbChance;
  const auto tables = TableManager::instance;
  const auto* orb = tables ? tables->tableDataOrbInfo.GetData(orbID) : nullptr;
  orbType = orb ? orb->type : 0;
  power = orb ? orb->mount : 0;
}
