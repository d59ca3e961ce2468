/*
 * Answers questions about the loaded tables, for TableManager itself and for types that reach them
 * through its instance. Some lookups go to maps keyed by region, scene or group, others scan rows,
 * and the experience queries compare against ascending thresholds. The pointers lead to the stored
 * data, not to copies, and a key that isn't found gives null.
 */
#include <algorithm>
#include <cmath>

#include "core/helpers/log_mgr.h"
#include "core/helpers/saturated.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

template <class Map>
const typename Map::mapped_type* ValueAt(const Map& map, std::int32_t key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

// The member pointer picks the column to compare, so one scan serves several tables. GetEnumerator
// builds its list anew on each call, so the cost grows with the table.
template <class T>
const T* FirstOfRegion(const TableParser<T>& table, std::int32_t T::* region, std::int32_t regionCode) {
  for (const T* row : table.GetEnumerator())
    if (row->*region == regionCode) return row;
  return nullptr;
}

} // namespace

const TableDataSceneInfo* TableManager::GetRegionScene(std::int32_t regionCode) const {
  return FirstOfRegion(tableDataSceneInfo, &TableDataSceneInfo::regionCode, regionCode);
}

const TableDataSingleDungeon* TableManager::GetRegionContent(std::int32_t regionCode) const {
  return FirstOfRegion(tableDataSingleDungeon, &TableDataSingleDungeon::moveDungeonID, regionCode);
}

const TableDataWorld_BossRaidOpenCondition* TableManager::GetRaidOpenCondition(
    std::int32_t regionCode) const {
  return FirstOfRegion(tableDataWorldRaidOpenCondition, &TableDataWorld_BossRaidOpenCondition::region_code,
                       regionCode);
}

const std::vector<std::int32_t>* TableManager::GetMonsterInScene(std::int32_t scene) const {
  return ValueAt(monsterInSceneList, scene);
}

const std::vector<std::int32_t>* TableManager::GetRaidWave_MonRp(std::int32_t waveGroup) const {
  return ValueAt(monsterInRaidWave, waveGroup);
}

const RaidRanks* TableManager::GetRaidDiffiecultyList(std::int32_t dungeonGroup) const {
  return ValueAt(difficultyRaidDungeon, dungeonGroup);
}

const BossDays* TableManager::GetBossInfoList(std::int32_t npcId) const {
  return ValueAt(bossRaidRotation, npcId);
}

const std::vector<std::int32_t>* TableManager::GetRegionFieldArea(std::int32_t regionCode) const {
  return ValueAt(fieldAreas, regionCode);
}

const TableDataFieldArea* TableManager::GetFieldAreaInfo(std::int32_t regionCode, float x, float /*y*/,
                                                         float z) const {
  const auto* areas = GetRegionFieldArea(regionCode);
  if (!areas) return nullptr;
  for (const auto id : *areas) {
    const auto* area = tableDataFieldArea.GetData(id);
    // The upper bounds are exclusive, so a point on a shared edge belongs to one area: with 0 to
    // 10 and 10 to 20, x = 10 is in the second. Where areas overlap, the first in the list wins.
    const bool inside =
        x >= area->minPos.x && x < area->maxPos.x && z >= area->minPos.z && z < area->maxPos.z;
    if (inside) return area;
  }
  return nullptr;
}

// Returns the level for that total experience. Never returns more than the highest level.
std::int32_t TableManager::GetExpToLevel(std::uint64_t exp) const {
  if (lst_levelExp.size() < 2) return 0;
  const auto last = lst_levelExp.end() - 1;
  // The entries must ascend. The first is left out so that the result is at least 1, the last so
  // that it stays below the list's size: with {0, 100, 300}, 99 gives 1, while 100 and 1000 give
  // 2.
  const auto found = std::upper_bound(lst_levelExp.begin() + 1, last, static_cast<std::int64_t>(exp));
  return static_cast<std::int32_t>(found - lst_levelExp.begin());
}

float TableManager::GetExpToLevelFloat(std::uint64_t exp, std::int32_t decimals) const {
  const auto level = GetExpToLevel(exp);
  // The highest level gets no fraction. Level 0, the answer for a list of fewer than two entries,
  // also leaves here, before it could index below the start.
  if (static_cast<std::size_t>(level) + 1 >= lst_levelExp.size()) return static_cast<float>(level);
  const auto start = lst_levelExp[static_cast<std::size_t>(level) - 1];
  const auto end = lst_levelExp[static_cast<std::size_t>(level)];
  // With {0, 100, 300}, 50 is halfway through level 1 and gives 1.5.
  const auto done =
      static_cast<double>(static_cast<std::int64_t>(exp) - start) / static_cast<double>(end - start);
  const auto scale = std::pow(10.0, decimals);
  return static_cast<float>(std::nearbyint((level + done) * scale) / scale);
}

std::int64_t TableManager::GetCurrentExp(std::int32_t /*unitId*/, std::int32_t level,
                                         std::int64_t exp) const {
  if (level < 1 || lst_levelExp.empty()) return 0;
  // A level beyond the list uses its last entry. The result is negative if exp lies below the
  // start of the level.
  return SaturatedSum(exp, -lst_levelExp[std::min(static_cast<std::size_t>(level), lst_levelExp.size()) - 1]);
}

std::int64_t TableManager::GetNextLevelExp(std::int32_t /*unitId*/, std::int32_t level) const {
  const auto* levels = tableLevelExp.GetData(0);
  if (!levels || level < 1 || static_cast<std::size_t>(level) > levels->levelList.size()) return 0;
  return levels->levelList[static_cast<std::size_t>(level) - 1];
}

// Each row's total_exp is the exclusive end of its level and the start of the next: with ends 100
// and 300, 100 gives the second row. Experience past the last end gives the last level.
std::int32_t TableManager::GetGuildExpToLevel(std::int64_t guildExp) const {
  std::int32_t level = 0;
  std::int64_t start = 0;
  for (std::int32_t place = 0; place < tableDataGuildLevel.GetCount(); ++place) {
    const auto* row = tableDataGuildLevel.GetDataByIndex(place);
    level = row->reference_id;
    if (guildExp >= start && guildExp < row->total_exp) break;
    start = row->total_exp;
  }
  return level;
}

// Here exp is the amount of a single row, summed by id from 1, and the end is inclusive: with 10
// and 20, 10 gives row 1 and 11 gives row 2. More than 30 falls through to the row whose id equals
// the count.
const TableDataMine* TableManager::GetMineData(std::int64_t mineExp) const {
  const auto count = tableDataMine.GetCount();
  std::int64_t total = 0;
  for (std::int32_t id = 1; id <= count; ++id) {
    const auto* row = tableDataMine.GetData(id);
    if (!row) continue;
    total += row->exp;
    if (total >= mineExp) return row;
  }
  return tableDataMine.GetData(count);
}

std::int32_t TableManager::GetCurSectionHitCount(std::int32_t skillId, std::int32_t section) const {
  for (const std::int32_t level : {1, 6, 0}) {
    const auto* row = tableSkillLevelUp.GetData(skillId, level);
    if (!row) continue;
    // The first level that has a row decides: a section outside its list gives 0, and no further
    // level is tried.
    const bool known = section >= 0 && static_cast<std::size_t>(section) < row->hitCount.size();
    return known ? row->hitCount[static_cast<std::size_t>(section)] : 0;
  }
  if (skillId != 0) LogMgr::LogWarning(LogEnum::Default, "The tables have no hits for skill {}", skillId);
  return 0;
}

// The id's row names the enchant type, which together with the level finds the definition. Both
// rows are needed, and TableManager::instance must be set before the call.
std::optional<TableDataEnchantItem> TableDataEnchantItemBuilder::GetData(std::int32_t id,
                                                                         std::int32_t level) {
  const auto& tables = *TableManager::instance;
  const auto* data = tables.tableDataEnchantData.GetData(id);
  if (!data) return std::nullopt;
  const auto* define = tables.tableDataEnchantDefine.GetData(level, data->enchantType);
  if (!define) return std::nullopt;
  return CalcTableData(*data, *define, level);
}

std::int32_t DropOrbInfo::orbType() const {
  const auto* row = TableManager::instance->tableDataOrbInfo.GetData(id);
  return row ? row->type : 0;
}

std::int32_t DropOrbInfo::power() const {
  const auto* row = TableManager::instance->tableDataOrbInfo.GetData(id);
  return row ? row->mount : 0;
}
