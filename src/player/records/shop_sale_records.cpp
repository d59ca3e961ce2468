/*
 * Ties the members of the shop records to the keys of the web server's JSON. Each function hands
 * the JsonFields pairs of a key and a member, and a member without such a line takes no part.
 * RES_SHOP_SALE_LIST is the whole answer, and its four lists hold the other records. The keys are
 * plain text: renaming a member leaves the JSON as it is, but editing a key breaks the match with
 * the server.
 */
#include "player/records/shop_sale_records.h"

#include "net/web/json_fields.h"
#include "player/records/player_json.h"

void ListFields(JsonFields& io, RefillTicket& ticket) {
  io("ID", ticket.ID);
  io("Value", ticket.Value);
  io("LastUseUtcTime", ticket.LastUseUtcTime);
}

void ShopCategoryInfo::Fields(JsonFields& io) {
  io("ID", ID);
  io("Name", Name);
  io("Order", Order);
  io("BannerImg", BannerImg);
  io("CategoryID", CategoryID);
  io("GoodID", GoodID);
  io("OnOff", OnOff);
  io("WealthType", WealthType);
}

void ShopSaleItem::Fields(JsonFields& io) {
  io("ID", ID);
  io("PurchaseCodeAOS", PurchaseCodeAOS);
  io("PurchaseCodeIOS", PurchaseCodeIOS);
  io("Category", Category);
  io("GoodsOrder", GoodsOrder);
  io("StartDate", StartDate);
  io("EndDate", EndDate);
  io("GoodStatusType", GoodStatusType);
  io("GoodsTag", GoodsTag);
  io("GoodsName", GoodsName);
  io("GoodsDesc", GoodsDesc);
  io("GoodsType", GoodsType);
  io("GoodsValue", GoodsValue);
  io("GoodsCount", GoodsCount);
  io("Mileage", Mileage);
  io("FreeResetTime", FreeResetTime);
  io("FreeCount", FreeCount);
  io("FreeCoolTime", FreeCoolTime);
  io("WealthType", WealthType);
  io("WealthValue", WealthValue);
  io("MaterialID", MaterialID);
  io("MaterialValue", MaterialValue);
  io("SaleCost", SaleCost);
  io("CashAos", CashAos);
  io("CashIos", CashIos);
  io("GoodsImage", GoodsImage);
  io("OpenScene", OpenScene);
}

void ShopSalePackageItem::Fields(JsonFields& io) {
  io("ID", ID);
  io("Category", Category);
  io("PackageOrder", PackageOrder);
  io("PurchaseCodeAOS", PurchaseCodeAOS);
  io("PurchaseCodeIOS", PurchaseCodeIOS);
  io("LimitCount", LimitCount);
  io("Name", Name);
  io("Desc", Desc);
  io("LimitMinLv", LimitMinLv);
  io("LimitMaxLv", LimitMaxLv);
  io("ProvideType", ProvideType);
  io("ProvideValue1", ProvideValue1);
  io("ProvideValue2", ProvideValue2);
  io("PackageGoods", PackageGoods);
  io("Mileage", Mileage);
  // This spelling is part of the key, so it has to stay, here and in the next line, even if the
  // members are renamed.
  io("PuchaseType", PuchaseType);
  io("PuchaseValue", PuchaseValue);
  io("CashAos", CashAos);
  io("CashIos", CashIos);
  io("BgImage", BgImage);
}

void RES_SHOP_SALE_LIST::Fields(JsonFields& io) {
  // This override replaces the base version, so without this call the fields common to all answers
  // would be skipped.
  RES_BASE::Fields(io);
  io("SaleList", SaleList);
  // This list and the next two are optional, so a missing list can be told from an empty one.
  io("SalePackageList", SalePackageList);
  io("CategoryList", CategoryList);
  io("FreeTicketInfo", FreeTicketInfo);
}
