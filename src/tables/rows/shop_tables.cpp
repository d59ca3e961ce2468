/*
 * Fills the rows of the shop, package, trade and token tables, and answers a few questions about
 * them. Columns binds table cells to fields by position, in argument order from the given start.
 * TableDataPurchaseID can also be built from a protocol record instead of a table line. Text that
 * selects something, such as a menu type or the running application's id, is looked up in small
 * constant lists with a fixed result when nothing matches.
 */
#include "tables/rows/shop_tables.h"

#include <utility>

#include "engine/base/number.h"
#include "engine/host/application.h"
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
  // Type 0 fires at exactly one level; a player at any other level gets false.
  return noticeType == 0 && level == noticeLevel;
}

bool TableDataProductNotice::IsLevelUpRewardNotice(std::int32_t level) const {
  // For type 1, noticeLevel is the upper end of a range and both ends count. With noticeStartLevel
  // 10 and noticeLevel 20, levels 10 and 20 match but 21 does not.
  return noticeType == 1 && noticeStartLevel <= level && level <= noticeLevel;
}

// Builds the row from a protocol record, without Columns or Keys. That is why the body sets both
// reference keys itself. cashKR is filled here, while Columns binds no cell to it.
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
  // The text key is the decimal form of the same id, so tableId 12 gives "12".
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
  // Columns 2 and 3 are not bound, nor are 7 to 12 before item_group_id.
  cells(4, product_type, item_id, item_count);
  cells(13, item_group_id);
}

void TableDataBoxSlotInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, lock_state, buy_wealth, buy_cost, open_wealth, open_cost);
}

void TableDataTradeCategory::Columns(Cells& cells) {
  // Index is read before anything else because the last statement needs it.
  cells(0, Index);
  Keys(cells, 1);
  cells(1, Req_Job, Category, Category_Group, Category_Depth, Category_Name, Item_Group_Idx,
        Item_Group_Sub_Idx, OnOff, Grade_Min, Grade_Max);
  // Set after Keys has run, so the value of Index is the one that stays in two_key.
  two_key = Index;
}

void TableDataAdjust::Columns(Cells& cells) {
  // This row does not call Keys: it binds reference_id and reference_code directly as columns 0
  // and 1, and the tokens follow from column 2.
  cells(0, reference_id, reference_code, onestoreToken, googleToken, iosToken, desc);
}

std::string TableDataAdjust::getToken() const {
  // Pairs each application id with a pointer to the member that holds its token, so one list
  // serves every row. Several ids share a member, and the ending of an id does not always name
  // that member, so ids are compared whole. A new application needs an entry here.
  static constexpr std::pair<std::string_view, std::string TableDataAdjust::*> stores[] = {
      {"com.brintel.lumacrest.google", &TableDataAdjust::googleToken},
      {"com.orvane.teskarn.google", &TableDataAdjust::googleToken},
      {"com.orvane.mirevo.google", &TableDataAdjust::googleToken},
      {"com.brintel.lumacrest.onestore", &TableDataAdjust::onestoreToken},
      {"com.orvane.palquin.mycard", &TableDataAdjust::onestoreToken},
      {"com.brintel.lumacrest.ios", &TableDataAdjust::iosToken},
      {"com.orvane.teskarn.ios", &TableDataAdjust::iosToken},
      {"com.orvane.mirevo.ios", &TableDataAdjust::iosToken},
  };
  for (const auto& [application, token] : stores)
    if (application == applicationIdentifier) return this->*token;
  // An id that is not listed yields an empty string, which callers have to expect.
  return {};
}

void TableDataShop::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Desc, ShopTakePlace);
  // The menu type is text in the table, so it is fetched as a string and converted instead of
  // being bound directly.
  ShopMenuType = ParsingToMenuType(cells.Get<std::string>(3));
  cells(4, PackageType);
  // The ids and counts share columns 5 to 24 in pairs; ShopCondition starts at 25.
  cells.InTurn(5, ShopID, ShopCount);
  cells(25, ShopCondition, BuyType, BuyCost, BuyType_Bonus, BuyCost_Bonus, ShopNum, BuySale, ShopName,
        ShopDesc, ResourceIcon, PeriodStart, PeriodStart_Time, PeriodEnd, PeriodEnd_Time, PlayOpenScene);
}

E_StoreItemType TableDataShop::ParsingToMenuType(std::string_view text) {
  using enum E_StoreItemType;
  static constexpr std::pair<std::string_view, E_StoreItemType> types[] = {
      {"equipment", Equipment},  {"ap", AdventurePoint},   {"gold", Gold},       {"crystal", Cash},
      {"indishop", StoreAvatar}, {"consumable", Supplies}, {"costume", Costume},
  };
  // The comparison is exact, including case: "crystal" gives Cash, but "Crystal" finds no entry.
  for (const auto& [name, type] : types)
    if (name == text) return type;
  // Unknown or empty text falls back to Equipment, the same result as "equipment", so a misspelt
  // cell goes unnoticed.
  return Equipment;
}

void TableDataShopItem::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Purchase_Code, Category, Goods_Oder, Start_Day, End_Day, Good_Status_Type, Goods_Tag, Goods_Name,
        Goods_Type, Goods_Value, Goods_Count, Mileage, Free_ResetTime, Free_Count, Free_CoolTime, Wealth_Type,
        Wealth_Value, Sale_Cost, cashGooglePlayStore, cashAppleAppStore, Goods_Image);
}

void TableDataShopPackage::Columns(Cells& cells) {
  Keys(cells);
  // Seven products of type, value and count follow Provide_Value2. With one column per field,
  // product n starts at 12 + 3 * (n - 1): the first at 12, the seventh at 30, and Mileage comes
  // after it at 33.
  cells(1, Category, Package_Oder, Purchase_Code, limit_Count, Name, Desc, Limit_Lv_Min, Limit_Lv_Max,
        Provide_Type, Provide_Value1, Provide_Value2, Goods_Type_1, Goods_Value_1, Goods_Count_1,
        Goods_Type_2, Goods_Value_2, Goods_Count_2, Goods_Type_3, Goods_Value_3, Goods_Count_3, Goods_Type_4,
        Goods_Value_4, Goods_Count_4, Goods_Type_5, Goods_Value_5, Goods_Count_5, Goods_Type_6, Goods_Value_6,
        Goods_Count_6, Goods_Type_7, Goods_Value_7, Goods_Count_7, Mileage, Wealth_Type, Wealth_Value,
        cashGooglePlayStore, cashAppleAppStore, BG_Image);
}

void TableDataShopProduct::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Desc, ProductType, ItemID);
}

void TableDataItemBoxOpenCost::Columns(Cells& cells) {
  Keys(cells);
  cells(1, purchase_Type, purchase_Value);
}

void TableDataItemBoxSlotOpenCost::Columns(Cells& cells) {
  Keys(cells);
  cells(1, open, purchase_Type, purchase_Value);
}
