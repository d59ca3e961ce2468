/*
 * Finds the rows and texts of raids in the tables. `RaidRow` takes the dungeon's id from its
 * caller, whereas `WordsOfRaid` and `SayInRaid` depend on the field where the hero is now.
 */
#include "world/dungeon/raid_rules.h"

#include <algorithm>

#include "core/events/notices.h"
#include "tables/local_text.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/countdown.h"
#include "world/field/world_map_field_manager.h"

const TableDataWorld_BossRaid* RaidRow(std::int32_t dungeon) {
  return TableManager::instance->tableDataWorldRaidDungeon.GetData(dungeon);
}

std::array<std::int32_t, 4> SwitchesOf(const TableDataWorld_BossRaid& dungeon) {
  return {dungeon.switchID_1, dungeon.switchID_2, dungeon.switchID_3, dungeon.switchID_4};
}

bool HasSealStones(const TableDataWorld_BossRaid& dungeon) {
  return std::ranges::any_of(SwitchesOf(dungeon), [](std::int32_t gimmick) { return gimmick > 0; });
}

const TableDataWorld_BossRaidLocalize* WordsOfRaid() {
  const auto field = WorldMap_FieldManager::instance;
  // Without a field or a positive `dungeonID` there are no texts, so callers must expect null.
  return field && field->dungeonID > 0
             ? TableManager::instance->tableDataWorldRaidLocal.GetData(field->dungeonID)
             : nullptr;
}

void SayInRaid(std::string TableDataWorld_BossRaidLocalize::* words) {
  // Stays silent without texts. `words` picks the member, whose value is a key for `Text`.
  if (const auto* texts = WordsOfRaid()) CommonMethod::CreateEventOpenTooltip_Hilight(Text(texts->*words));
}

std::string DungeonTimeText(const TimeLeft& left) {
  return left.total > 0 ? MinutesAndSeconds(left.total) : "00 : 00";
}
