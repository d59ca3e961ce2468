#pragma once
#include <string>

#include <functional>
#include <map>

#include "features/shop/store_data.h"
#include "player/items/item_info.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/shop_purchases.h"

// Buying. Each request contains its goods. The handlers store what the server delivers even if no window is
// open, and then notify windows with Change::Shop.

// A completed purchase.
struct Purchase {
  StoreData::Goods goods{}; // null for deliveries without a request
  SharedItems items{}; // equipment, books and stacks that were added to the bag
};

// Things that the player can get in the shop without paying. Get them with
// ThisAccount().Of<MissionRewards>().
struct MissionRewards {
  bool WaitIn(std::int32_t missionPackageId) const;
  // Ids of bought packages, by the mission whose reward can be claimed. The last reward belongs to no
  // mission, so its key is the id of the package of missions.
  std::map<std::uint32_t, std::uint32_t> goodsOf;
  bool hasFreeGoods = false;
};

// Records that the server offers free goods. The client only knows which ones after it has read the shop.
void NoteFreeGoods();
// Shows the dot if something is free or a reward can be claimed.
void RefreshShopDot();

struct PurchaseRequest : Request_Shop_Buy {
  // `count` is the number of pieces, or 0 for goods that aren't sold by the piece.
  explicit PurchaseRequest(StoreData::Goods goods, int count = 0);
  StoreData::Goods goods;
};

// Asks the server whether the goods may be bought. Needed for real money and for goods that only the server
// can allow.
struct PreCheckRequest : Request_Shop_Buy_Pre_Check {
  explicit PreCheckRequest(StoreData::Goods goods);
  StoreData::Goods goods;
};
struct PaymentRequest : Request_Shop_InApp_Reserve {
  explicit PaymentRequest(StoreData::Goods goods);
  StoreData::Goods goods;
};

// Returns true if the goods are revealed as cards.
bool IsDraw(const StoreData::StoreItem& goods);

// Requests the purchase, whatever it costs. Returns false without a request if the answer to another purchase
// is still missing.
bool Buy(const StoreData::Goods& goods, int count = 0);
// Tells the player to check his bag when he is connected again, because the server may have sold the goods.
void WarnOfLostPurchase();
// Claims the reward of a mission, or the last reward of a mission package.
void ClaimMissionReward(std::int32_t missionId);

// Requests the shop's data, and calls `then` when it has arrived.
void ReadShop(std::function<void()> then = {});

// Starts the payment on the platform. The server delivers the goods when it learns that the order was paid.
void PayAtChannel(const std::string& order, const std::string& product, const StoreData::StoreItem& goods);
