/*
 * Picks the rows whose group is the box's id; an unknown box gives an empty list.
 */
#include "gear/items/box_contents.h"

#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"

std::vector<const TableDataGachaPackageReward*> ContentsOfBox(std::int32_t boxId) {
  auto contents = TableManager::instance->tableGachaPackageReward.GetDatas();
  std::erase_if(contents, [boxId](const auto* row) { return row->group_id != boxId; });
  return contents;
}
