#include "tables/rows/shop_tables.h"

#include <utility>

#include "engine/base/number.h"
#include "protocol/shop/shop_records.h"

void TableDataShopCategory::Columns(Cells& cells) {
  Keys(cells);
  cells(1, category_name, order, btn_image, btn_icon, category_id, goods_id, on_off, wealth_id, display_type,
        redruby_display_onoff, wealth_id2, npc_job);
}

void TableDataProductNotice::Columns(Cells& cells) {
  Keys(cells);
  cells(1, noticeLevel, noticeIcon, noticeDesc, moveShopCategory, itemOn, itemName, itemIcon, itemDesc,
        noticeType, noticeStartLevel);
}

bool TableDataProductNotice::IsLevelUpProductNotice(std::int32_t level) const {
  return noticeType == 0 && level == noticeLevel;
}

bool TableDataProductNotice::IsLevelUpRewardNotice(std::int32_t level) const {
  return noticeType == 1 && noticeStartLevel <= level && level <= noticeLevel;
}

TableDataPurchaseID::TableDataPurchaseID(const RES_ShopPurchaseIdEntity& record)
    : shopID(record.shopId),
      name(record.name),
      cashLocalStore(Truncate<std::int32_t>(record.cashONESTORE)),
      purchaseCodeLocalStore(record.puchaseCodeONESTORE),
      cashGooglePlayStore(Truncate<std::int32_t>(record.cashAOS)),
      purchaseCodeGooglePlayStore(record.puchaseCodeAOS),
      cashAppleAppStore(static_cast<float>(Truncate<std::int32_t>(record.cashIOS))),
      purchaseCodeAppleAppStore(record.puchaseCodeIOS),
      cashKR(Truncate<std::int32_t>(record.cashKR)) {
  reference_id = record.tableId;
  reference_code = std::to_string(record.tableId);
}

void TableDataPurchaseID::Columns(Cells& cells) {
  Keys(cells);
  cells(1, shopID, name, cashLocalStore, purchaseCodeLocalStore, cashGooglePlayStore,
        purchaseCodeGooglePlayStore, cashAppleAppStore, purchaseCodeAppleAppStore);
}

void TableDataGachaPackageReward::Columns(Cells& cells) {
  Keys(cells, 1);
  cells(1, group_id);
  cells(4, product_type, item_id, item_count);
  cells(13, item_group_id);
}

void TableDataBoxSlotInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, lock_state, buy_wealth, buy_cost, open_wealth, open_cost);
}

void TableDataTradeCategory::Columns(Cells& cells) {
  cells(0, Index);
  Keys(cells, 1);
  cells(1, Req_Job, Category, Category_Group, Category_Depth, Category_Name, Item_Group_Idx,
        Item_Group_Sub_Idx, OnOff, Grade_Min, Grade_Max);
  two_key = Index;
}
