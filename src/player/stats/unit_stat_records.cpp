/*
 * Completes a drop orb from its id and chance by looking up the rest in the orb table.
 */
#include "player/stats/unit_stat_records.h"

#include "tables/rows/collection_tables.h"
#include "tables/table_manager.h"

namespace {

// What is added up and multiplied.
constexpr float Status_Info::* amounts[] = {
    &Status_Info::minAttackDamage,   &Status_Info::maxAttackDamage,   &Status_Info::criticalChance,
    &Status_Info::minCriticalDamage, &Status_Info::maxCriticalDamage, &Status_Info::attackSpeed,
    &Status_Info::moveSpeed,         &Status_Info::defencePoint,      &Status_Info::healthPoint,
    &Status_Info::manaPoint,         &Status_Info::staminaPoint};

} // namespace

// Without a table manager or a row for orbID, type and power become 0, while id and chance are
// still set. A valid id therefore doesn't prove that the row was found. Calling this again
// overwrites the four fields.
void DropOrbInfo::Initialize(std::int32_t orbID, float orbChance) {
  id = orbID;
  chance = orbChance;
  const auto tables = TableManager::instance;
  const auto* orb = tables ? tables->tableDataOrbInfo.GetData(orbID) : nullptr;
  orbType = orb ? orb->type : 0;
  power = orb ? orb->mount : 0;
}

Status_Info::Status_Info(const Status_Info& other)
    : around_checktime(other.around_checktime),
      dic_orb(other.dic_orb),
      attributeData(other.attributeData),
      conditionData(other.conditionData) {
  for (const auto amount : amounts) this->*amount = other.*amount;
}
