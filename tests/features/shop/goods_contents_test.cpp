#include "features/shop/goods_contents.h"

#include "engine/scene/assets.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/items/game_item.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/table_manager.h"

namespace {

using GoodsContents = WindowGame;

// Returns the item with the longest description in the present language.
std::int32_t Wordiest() {
  const auto& tables = *TableManager::instance;
  std::vector<std::int32_t> items = tables.tableMaterialItem.GetIDList();
  const auto& stones = tables.tableDataUpgradeItem.GetIDList();
  items.insert(items.end(), stones.begin(), stones.end());
  return std::ranges::max(items, {}, [](std::int32_t id) { return GameItem::GetItemDesc(id).size(); });
}

} // namespace

// No other window has less room for the description of an item.
TEST_F(GoodsContents, HaveRoomForEachDescription) {
  const auto row = LoadTemplate("Prefabs/OutGame/Store/StoreETC/PackageScollItem")
                       ->CopyUnder(Interface(""))
                       ->Get<GoodsContentRow>();
  ExpectGoodLooks("PackageScollItem(Clone)", [&] {
    const std::int32_t id = Wordiest();
    row->Show({static_cast<int>(ProductTypeById(id)), id, 1});
  });
}
