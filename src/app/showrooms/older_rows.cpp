// Shows developers the tables in older layouts, which no window reads: the number of rows, and the first row.
#include <fmt/ranges.h>

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

// A plain function pointer, to which a lambda without captures converts. That conversion isn't
// considered while Row is being deduced, so calls that pass a lambda have to name the row type, as
// in Sum<TableDataWorldMap>.
template <class Row>
using Describe = std::string (*)(const Row& row);

template <class Row>
std::string Sum(std::string_view name, const TableParser<Row>& table, Describe<Row> describe) {
  // The pointer is null when there is no first row. The line then ends in "none", as in "WorldMap,
  // 0 rows: none".
  const Row* first = table.GetDataByIndex(0);
  return fmt::format("{}, {} rows: {}", name, table.GetCount(), first ? describe(*first) : "none");
}

// Loads a table that only this showroom reads, and returns a line about it.
template <class Row>
std::string Sum(std::string_view name, Describe<Row> describe) {
  // The table is a temporary that lives until this statement ends. That is enough, because the
  // returned line is a string of its own and keeps nothing of the table.
  return Sum(name, TableParser<Row>(fmt::format("Data/Table/GameData/Common/{}", name)), describe);
}

using TableLine = std::string (*)();
// The entries are functions and not finished texts, so a table is loaded or read only when its
// turn comes, and the array can be a constant that exists before any table does. Their order is
// the order in which clicks show them.
constexpr TableLine lines[] = {
    [] {
      // With a name and a function only, the second Sum is chosen and reads the table from its
      // file, again on every visit. The name must therefore match the file's name.
      return Sum<TableDataWorldMap>("WorldMap", [](const auto& row) {
        return fmt::format("{} of {} in {}", row.stageName, row.themeTitle, row.sceneName);
      });
    },
    [] {
      return Sum<TableDataWorldMiniMap_Icon>("MiniMap_Icon", [](const auto& row) {
        return fmt::format("a {} at {} {} of map {}", row.iconType, row.position_x, row.position_y,
                           row.worldmapID);
      });
    },
    [] {
      return Sum<TableDataZoneTotal>("Zone_Total", [](const auto& row) {
        return fmt::format("zone {} of {} is the {}", row.zoneNumber, row.sceneName, row.zoneName);
      });
    },
    [] {
      // TableManager already holds this table, so it is passed along and the first Sum is chosen.
      // The name serves only as a heading here.
      return Sum<TableDataPathLink>("PathLink", TableManager::instance->tableDataPathLink,
                                    [](const auto& row) {
                                      // The path is a list of points, which are joined with spaces
                                      // into one text.
                                      return fmt::format("from NPC {} to {} by {}", row.start_npc_id,
                                                         row.end_npc_id, fmt::join(row.pathpoint, " "));
                                    });
    },
    [] {
      return Sum<TableDataWorld_Dungeon>(
          "World_Dungeon", TableManager::instance->tableDataWorldDungeon, [](const auto& row) {
            return fmt::format("map {}, boss {}, {} s", row.loadmapID, row.bossID, row.ingameTime);
          });
    },
    [] {
      return Sum<TableDataProductItemType>(
          "ProductItemType", TableManager::instance->tableDataProductItemType,
          [](const auto& row) { return fmt::format("{} lie in {}", row.description_Title, row.tableName); });
    },
    [] {
      return Sum<TableDataBaseItem_2nd>("BaseInfo_Item_2nd", [](const auto& row) {
        return fmt::format("{}, attack {} to {}", row.name_eng, row.atkDmg_min, row.atkDmg_max);
      });
    },
    [] {
      return Sum<TableDataItemBoxOpenCost>("ItemBox_OpenCost", [](const auto& row) {
        return fmt::format("{} boxes: {} of {}", row.reference_id, row.purchase_Value, row.purchase_Type);
      });
    },
    [] {
      return Sum<TableDataItemBoxSlotOpenCost>("ItemBox_SlotOpenCost", [](const auto& row) {
        return fmt::format("place {}: {} of {}", row.reference_id, row.purchase_Value, row.purchase_Type);
      });
    },
    [] {
      return Sum<TableDataStageResultGroup>("StageResult_Group",
                                            [](const auto& row) { return row.sprite_path; });
    },
    [] {
      TableManager& tables = *TableManager::instance;
      // This table has to be requested by its path before it can be read from the manager, so the
      // call must stay ahead of Sum. It is repeated each time this entry comes up.
      tables.LoadOrdealStageMonster("Data/Table/StageMonster/OrdealStageMonster_1");
      return Sum<TableDataOrdealStageMonsters>(
          "OrdealStageMonster_1", tables.tableDataOrdealStageMonsters,
          [](const auto& row) { return fmt::format("{} in group {}", row.monster_name, row.group_id); });
    },
    [] {
      return Sum<TableDataRewardUI>(
          "RewardUI", TableManager::instance->tableDataRewardUI,
          [](const auto& row) { return fmt::format("{} looks as {}", row.name_eng, row.sprite_name); });
    },
};

// Component of the panel. A click shows the next table.
class OlderRows : public Component {
 public:
  // As a member, Describe may take the address of the private handler, which stays out of reach
  // for other code except under its registered name.
  static void Describe(Kind<OlderRows>& kind) { kind.Operation("OnClickNext", &OlderRows::OnClickNext); }

 private:
  // The counter keeps growing and the remainder picks the entry: with 12 entries, the 13th click
  // shows the first again. It moves on before the entry runs, so if a table fails to load with an
  // exception, the next click goes on to the following one.
  void OnClickNext() { Object().Find("Text")->Get<Label>()->SetText(lines[next++ % std::size(lines)]()); }

  std::size_t next = 0;
};

COMPONENT(OlderRows);

} // namespace
