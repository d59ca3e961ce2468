/*
 * Opens the market at the category that an item belongs to. The product type of the item decides
 * which table has its row, and the group and subgroup of that row lead to a trade category.
 */
#include "gear/market/market_opening.h"

#include "gear/market/ui_market.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/menu_guards.h"

namespace {

// The first matching row wins; null means that no category has this pair.
const TableDataTradeCategory* TradeCategory(int group, int subGroup) {
  for (const auto* row : TableManager::instance->tableDataTradeCategory.GetAllList()) {
    if (row->Item_Group_Idx == group && row->Item_Group_Sub_Idx == subGroup) return row;
  }
  return nullptr;
}

} // namespace

bool IsMarketUnlockLevel() {
  return IsOpenAtLevel(eEventDelegate::EXCHANGE_MARKET);
}

void OpenMarketFor(std::int32_t itemId) {
  CloseUIAll();
  const auto open = [](const auto* row) {
    // Groups below 1 are looked up as -1. A row with group 2 and subgroup 0 searches for (2, -1),
    // and a missing row for (-1, -1).
    const auto orAll = [](int group) { return group < 1 ? -1 : group; };
    UI_Market::Open(TradeCategory(orAll(row ? row->item_group : 0), orAll(row ? row->item_group_sub : 0)));
  };
  switch (GameItem::GetItemType_ProductType(itemId)) {
    case ProductType::MaterialItem:
      return open(MaterialRow(itemId));
    case ProductType::UpgradeItem:
      return open(UpgradeItemRow(itemId));
    case ProductType::SecretBook:
      return open(SkillBookRow(itemId));
    default:
      return open(EquipmentRow(itemId));
  }
}
