#pragma once
#include <string>
#include <vector>

#include "net/web/result_records.h"
#include "player/items/base_items.h"
#include "player/records/refill_ticket.h"

// The shop, as the web server sends it in answer to command 100.

// A category of the shop.
struct ShopCategoryInfo {
  void Fields(JsonFields& io);

  std::int32_t ID = 0;
  std::string Name;
  std::int32_t Order = 0;
  std::string BannerImg;
  std::int32_t CategoryID = 0;
  std::int32_t GoodID = 0;
  std::int32_t OnOff = 0; // not 0 while it is on sale
  std::int32_t WealthType = 0;
};

// A product on sale.
struct ShopSaleItem {
  void Fields(JsonFields& io);

  std::int32_t ID = 0;
  std::string PurchaseCodeAOS;
  std::string PurchaseCodeIOS;
  std::int32_t Category = 0;
  std::int32_t GoodsOrder = 0;
  std::int32_t StartDate = 0;
  std::int32_t EndDate = 0;
  std::int32_t GoodStatusType = 0;
  std::int32_t GoodsTag = 0;
  std::string GoodsName;
  std::string GoodsDesc;
  std::int32_t GoodsType = 0; // type of the sold item, then its id and amount
  std::int32_t GoodsValue = 0;
  std::int32_t GoodsCount = 0;
  std::int32_t Mileage = 0;
  std::int32_t FreeResetTime = 0;
  std::int32_t FreeCount = 0;
  std::int32_t FreeCoolTime = 0;
  std::int32_t WealthType = 0;
  std::int32_t WealthValue = 0;
  std::int32_t MaterialID = 0; // item that can pay instead of the currency
  std::int32_t MaterialValue = 0;
  std::int32_t SaleCost = 0;
  float CashAos = 0;
  float CashIos = 0;
  std::string GoodsImage;
  std::int32_t OpenScene = 0; // scene that is played after buying
};

// A package on sale.
struct ShopSalePackageItem {
  void Fields(JsonFields& io);

  std::int32_t ID = 0;
  std::int32_t Category = 0;
  std::int32_t PackageOrder = 0;
  std::string PurchaseCodeAOS;
  std::string PurchaseCodeIOS;
  std::int32_t LimitCount = 0;
  std::string Name;
  std::string Desc;
  std::int32_t LimitMinLv = 0;
  std::int32_t LimitMaxLv = 0;
  std::int32_t ProvideType = 0; // how it is delivered
  std::int32_t ProvideValue1 = 0;
  std::int32_t ProvideValue2 = 0;
  std::vector<BaseItem> PackageGoods;
  std::int32_t Mileage = 0;
  std::int32_t PuchaseType = 0; // the currency
  std::int32_t PuchaseValue = 0;
  float CashAos = 0;
  float CashIos = 0;
  std::string BgImage;
};

struct RES_SHOP_SALE_LIST : RES_BASE {
  void Fields(JsonFields& io) override;

  std::vector<ShopSaleItem> SaleList;
  std::optional<std::vector<ShopSalePackageItem>> SalePackageList;
  std::optional<std::vector<ShopCategoryInfo>> CategoryList;
  std::optional<std::vector<RefillTicket>> FreeTicketInfo;
};
