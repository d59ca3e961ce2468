// Wares in the client's tables.
#include "practice/player/tables.h"
#include "practice/shop/shop.h"
#include "tables/rows/shop_tables.h"

namespace practice {
namespace {

// The shelves below read these tables while they are being initialised at program start. Objects
// in one file are initialised in the order of their definitions, so the tables must stay above the
// shelves.
const Table<TableDataShopItem> itemTable("Kestrix/Shop_Item");
const Table<TableDataShopPackage> packageTable("Kestrix/Shop_Package");
const Table<TableDataShop> bundleTable("Kestrix/Shop");
const Table<TableDataShopProduct> productTable("Kestrix/Shop_Product");

// Raises negative numbers to 0 before the cast, because -1 would otherwise become 4294967295.
std::uint32_t Unsigned(std::int32_t number) {
  return static_cast<std::uint32_t>(std::max(number, 0));
}
// Negative numbers become 0 here, too. Numbers must not exceed 65535, since the cast keeps only
// the low 16 bits: 65537 would give 1.
std::uint16_t Short(std::int32_t number) {
  return static_cast<std::uint16_t>(std::max(number, 0));
}
// The table's currency number serves directly as the id of the amount.
ItemAmount Costing(std::int32_t currency, std::int32_t price) {
  return ItemAmount(currency, Unsigned(price));
}

const Shelf items([] {
  std::vector<Ware> wares;
  for (const auto* row : itemTable->GetDatas()) {
    wares.push_back({.id = Unsigned(row->reference_id),
                     .category = Short(row->Category),
                     .item = row->Goods_Value,
                     .count = Unsigned(row->Goods_Count),
                     .price = Costing(row->Wealth_Type, row->Wealth_Value),
                     .won = Unsigned(row->cashGooglePlayStore),
                     .usualPrice = Unsigned(row->Sale_Cost),
                     .freeUses = Short(row->Free_Count),
                     .tag = Short(row->Goods_Tag),
                     .name = row->Goods_Name,
                     .icon = row->Goods_Image});
  }
  return wares;
});

// Unlike the single items above, a package leaves `item` unset and lists its goods in `contents`.
const Shelf packages([] {
  std::vector<Ware> wares;
  for (const auto* row : packageTable->GetDatas()) {
    // The reference is only valid until the next row's emplace_back, which may move the wares. The
    // contents are therefore added within the same pass.
    Ware& ware = wares.emplace_back(Ware{.id = Unsigned(row->reference_id),
                                         .category = Short(row->Category),
                                         .price = Costing(row->Wealth_Type, row->Wealth_Value),
                                         .won = Unsigned(row->cashGooglePlayStore),
                                         .limit = Short(row->limit_Count),
                                         .name = row->Name,
                                         .text = row->Desc,
                                         .icon = row->BG_Image});
    // Pairs the numbered columns so that one loop can read them. The first element names
    // std::pair, which fixes the type for the others.
    for (const auto& [item, count] : {std::pair(row->Goods_Value_1, row->Goods_Count_1),
                                      {row->Goods_Value_2, row->Goods_Count_2},
                                      {row->Goods_Value_3, row->Goods_Count_3},
                                      {row->Goods_Value_4, row->Goods_Count_4},
                                      {row->Goods_Value_5, row->Goods_Count_5},
                                      {row->Goods_Value_6, row->Goods_Count_6},
                                      {row->Goods_Value_7, row->Goods_Count_7}}) {
      // An item id of 0 marks an unused slot. Later slots are still read, so a row that fills
      // slots 1 and 3 gives two contents.
      if (item != 0) ware.contents.emplace_back(item, Unsigned(count));
    }
  }
  return wares;
});

// Wares of NPCs: a fixed number of one product.
const Shelf bundles([] {
  std::vector<Ware> wares;
  for (const auto* row : bundleTable->GetDatas()) {
    // Only the first product and the first count of a row are used, so both lists need at least
    // one entry.
    const auto* product = productTable->GetData(row->ShopID.front());
    // A row whose product isn't in the product table is left out of the shop.
    if (!product) continue;
    // The category is stored as text. Text that doesn't begin with a number gives category 0.
    wares.push_back({.id = Unsigned(row->reference_id),
                     .category = static_cast<std::uint16_t>(std::atoi(row->ShopTakePlace.c_str())),
                     .item = product->ItemID,
                     .count = Unsigned(row->ShopCount.front()),
                     .price = Costing(row->BuyType, row->BuyCost),
                     .name = row->ShopName});
  }
  return wares;
});

} // namespace
} // namespace practice
