/*
 * Finds the range of monster levels in a region from its spawns, and uses the lowest for a
 * warning.
 */
#include "world/travel/region_level.h"

#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

MonsterLevels MonsterLevelsIn(std::int32_t region) {
  const TableManager& tables = *TableManager::instance;
  MonsterLevels levels;
  for (const auto* spawn : tables.tableDataWorldMapRP.GetEnumerator()) {
    const auto* monster =
        spawn->regionCode == region ? tables.tableDataWorldMonster.GetData(spawn->monsterID) : nullptr;
    if (!monster) continue;
    // Here 0 means that no monster was found yet, so it mustn't count as a minimum. Levels 12, 9
    // and 15 give 9 and 15.
    levels.lowest = levels.lowest == 0 ? monster->level : std::min(levels.lowest, monster->level);
    levels.highest = std::max(levels.highest, monster->level);
  }
  return levels;
}

std::string WithMonsterWarning(const std::string& question, std::int32_t region) {
  constexpr int harmlessLevels = 5; // levels that monsters may be above the hero without a warning
  const int weakest = MonsterLevelsIn(region).lowest;
  // For a hero of level 30, 35 gives no warning but 36 does. A region without monsters has 0 and
  // gives none.
  if (weakest <= UserInfo::instance().GetLevel() + harmlessLevels) return question;
  return fmt::format("{}/n{}", question, Text("IDS_Portal_Strong", weakest));
}
