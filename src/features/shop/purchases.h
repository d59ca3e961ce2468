#pragma once
#include <functional>
#include <map>

#include "features/shop/store_data.h"
#include "player/items/item_info.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/shop_purchases.h"

// Buying. Each request keeps the goods that it is for. What the server hands out is applied as soon as it
// comes, whether a window is open or not; windows then hear of it by Change::Shop.

// What was bought.
struct Purchase {
  StoreData::Goods goods{}; // none for what comes unasked
  SharedItems items{}; // what the bag got: equipment, books, stacks
};

// The missions of bought packages whose rewards wait: ThisAccount().Of<MissionRewards>().
struct MissionRewards {
  bool WaitIn(std::int32_t missionPackageId) const;
  std::map<std::uint32_t, std::uint32_t> goodsOf; // the goods that brought them, by mission
};

// The shop's red dot, in both menus.
void MarkStore(bool on);
// Something is free, or a reward waits.
void RefreshShopDot();

struct PurchaseRequest : Request_Shop_Buy {
  // As many as a count says of goods that are sold by the piece, otherwise 0.
  explicit PurchaseRequest(StoreData::Goods goods, int count = 0);
  StoreData::Goods goods;
};

// What only the server can allow, or real money buys.
struct PreCheckRequest : Request_Shop_Buy_Pre_Check {
  explicit PreCheckRequest(StoreData::Goods goods);
  StoreData::Goods goods;
};
struct PaymentRequest : Request_Shop_InApp_Reserve {
  explicit PaymentRequest(StoreData::Goods goods);
  StoreData::Goods goods;
};

// Cards reveal what is in them.
bool IsDraw(const StoreData::StoreItem& goods);

// For whatever they cost. False when nothing was sent: another purchase is unanswered.
bool Buy(const StoreData::Goods& goods, int count = 0);
// The server may have sold all the same: once he is back, the player is told to look.
void WarnOfLostPurchase();
// Asks for the reward of a mission, or for the last one of a package of missions.
void ClaimMissionReward(std::int32_t missionId);

// Reads the shop anew, and does that once it is known.
void ReadShop(std::function<void()> then = {});
