/*
 * Turns a row of the monster table into the stats of one unit, and rolls its damage and drops.
 * Activate comes first: it clears the old stats, copies the plain numbers and the orbs, and then
 * has AttributeSetting and ConditionSetting fill their maps. The getters read only this prepared
 * data and don't return to the table. Unknown names or attributes are logged, and the unit goes on
 * without them.
 */
#include "player/stats/monster_status.h"

#include "core/helpers/log_mgr.h"
#include "player/stats/stat_value.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

// The base version only notes who the unit is. Subclasses load the stats.
void S2::Status::Activate(std::int32_t id, std::int32_t unitLevel) {
  ID = id;
  level = unitLevel;
}

float S2::Status::GetBaseDamage() const {
  return Random(status.minAttackDamage, status.maxAttackDamage);
}

float S2::Status::GetCriticalDamage() const {
  return Random(status.minCriticalDamage, status.maxCriticalDamage);
}

// Each orb gets its own roll, in the order of the map, and the first success ends the search.
// Later orbs are thus rarer than their chance says: of two orbs with 5000 each, the first drops
// about half the time and the second about a quarter. The result points into the orb map and must
// not outlive it.
const DropOrbInfo* S2::Status::GetDropOrbInfo() const {
  constexpr int always = 10'000;
  for (const auto& [id, orb] : *status.dic_orb) {
    // A roll can be 0, so without the first test an orb with no chance could still drop.
    if (orb.chance > 0 && orb.chance >= static_cast<float>(Random(0, always + 1))) return &orb;
  }
  return nullptr;
}

// Searches instead of indexing, so that reading a missing stat doesn't add it. A missing stat
// counts as 0.
float S2::Status::GetConditionData(std::int32_t id) const {
  const auto found = status.conditionData->find(id);
  return found == status.conditionData->end() ? 0 : found->second;
}

void Status_Unit_Monster::Activate(std::int32_t id, std::int32_t unitLevel) {
  Status::Activate(id, unitLevel);
  // Clear before the lookup, so that a reused unit doesn't keep the previous monster's stats. If
  // the id has no row, the unit has its id and level but default stats.
  status = {};
  const auto* row = TableManager::instance->tableMonsterInfo.GetData(id);
  if (!row) return;
  status.minAttackDamage = row->minAttackDamage;
  status.maxAttackDamage = row->maxAttackDamage;
  status.healthPoint = row->healthPoint;
  status.defencePoint = row->defencePoint;
  status.around_checktime = row->around_checktime;
  status.immuneRate = row->immuneRate;
  status.avoidRate = row->avoidRate;
  status.reflectRate = row->reflectRate;
  for (const DropOrbInfo& orb : row->lst_orbInfo) {
    // Only warn about real orbs: empty columns all have the id 0.
    if (status.dic_orb->try_emplace(orb.id, orb).second || orb.id == 0) continue;
    LogMgr::LogWarning(LogEnum::Default, "Monster {} has orb {} twice", id, orb.id);
  }
  AttributeSetting(*row);
  ConditionSetting(*row);
}

void Status_Unit_Monster::AttributeSetting(const TableDataMonsterInfo& row) {
  // The order matters: these become the numbers 0, 1 and 2 in AttributeData::Type.
  enum Type { element, raceAttack, raceDefence };
  // Table values are in ten-thousandths, so 250 is stored as a rate of 0.025. The entry is added
  // only if its id is still free, otherwise the earlier one stays and a warning is logged.
  const auto add = [&](std::int32_t id, Type type, std::int32_t value, const std::string& grade) {
    const AttributeData entry{.ID = id,
                              .StatusName = GetStatusName(id),
                              .Type = type,
                              .Rate = static_cast<float>(value) * perTenThousand,
                              .AdvantageID = GetAttributeId(id, 0),
                              .WeaknessID = GetAttributeId(id, 1),
                              .Grade = grade};
    if (status.attributeData->try_emplace(id, entry).second) return;
    LogMgr::LogWarning(LogEnum::Default, "Monster {} has attribute {} twice", row.reference_id, id);
  };
  if (row.element_type != 0) add(row.element_type, element, row.element_value, row.element_ui);
  if (row.race_atk_type != 0) add(row.race_atk_type, raceAttack, row.race_atk_value, row.element_ui);

  using enum StatusOptionType;
  // Each race has a column of its own, so a monster can have several defences at once. A value of
  // 0 adds no entry.
  const std::pair<StatusOptionType, std::int32_t> defences[] = {{ATTRIBUTE_HUMAN_DEF, row.human_def_value},
                                                                {ATTRIBUTE_DRAGON_DEF, row.dragon_def_value},
                                                                {ATTRIBUTE_DEMON_DEF, row.demon_def_value},
                                                                {ATTRIBUTE_TAOIST_DEF, row.taoist_def_value}};
  for (const auto& [race, value] : defences) {
    if (value != 0) add(static_cast<std::int32_t>(race), raceDefence, value, row.race_ui);
  }
}

// Unlike the attribute rates, these values stay in the units of the table. There is no damage
// entry for stun, only chance and time.
void Status_Unit_Monster::ConditionSetting(const TableDataMonsterInfo& row) {
  using enum StatusOptionType;
  const std::pair<StatusOptionType, float> resistances[] = {
      {POISON_PROBABILITY, row.resistRate_poison},
      {BLEEDING_PROBABILITY, row.resistRate_bleed},
      {FREEZE_PROBABILITY, row.resistRate_freeze},
      {STUN_PROBABILITY, row.resistRate_stun},
      {SLOW_PROBABILITY, row.resistRate_slow},
      {ELECTRIC_PROBABILITY, row.resistRate_electric},
      {POISON_TIME_DECREASE, row.resistTime_poison},
      {BLEEDING_TIME_DECREASE, row.resistTime_bleed},
      {FREEZE_TIME_DECREASE, row.resistTime_freeze},
      {STUN_TIME_DECREASE, row.resistTime_stun},
      {SLOW_TIME_DECREASE, row.resistTime_slow},
      {ELECTRIC_TIME_DECREASE, row.resistTime_electric},
      {POISON_DAMAGE_DECREASE, row.resistDmg_poison},
      {BLEEDING_DAMAGE_DECREASE, row.resistDmg_bleed},
      {FREEZE_DAMAGE_DECREASE, row.resistDmg_freeze},
      {SLOW_DAMAGE_DECREASE, row.resistDmg_slow},
      {ELECTRIC_DAMAGE_DECREASE, row.resistDmg_electric},
  };
  // Zeros are stored as well. For GetConditionData this makes no difference, since it returns 0
  // for missing stats too.
  for (const auto& [stat, value] : resistances)
    (*status.conditionData)[static_cast<std::int32_t>(stat)] = value;
}

// A missing row gives an empty name, so the attribute is still added, with its rate and grade.
std::string Status_Unit_Monster::GetStatusName(std::int32_t id) {
  if (const auto* row = TableManager::instance->tableDataStatusID.GetData(id)) return Text(row->name_kor);
  LogMgr::Log(LogEnum::Default, "Status_Player - UpdateAbilityStatusData - TableDataStatusID is null {0}",
              id);
  return {};
}

// Any type other than 0 asks for the weakness. A missing row gives 0.
std::int32_t Status_Unit_Monster::GetAttributeId(std::int32_t id, std::int32_t type) {
  if (const auto* row = TableManager::instance->tableDataAttribute.GetData(id))
    return type == 0 ? row->advantage : row->weakness;
  LogMgr::Log(LogEnum::Default, "Status_Player - GetAttributeId - TableDataAttribute is null {0}", id);
  return 0;
}
