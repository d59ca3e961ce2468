/*
 * Sends the player's purchases to the server and applies the answers. Buy takes one of two paths.
 * Goods for currencies, items or tickets need one request, and its answer brings the items. Goods
 * for real money are first reserved, then paid at the channel, and finally confirmed by the
 * server, with the order kept in StoreData::openOrders in between. The handlers update StoreData
 * before they refresh the red dot and notify the windows, because both read from it.
 * MissionRewards holds the rewards that wait to be claimed.
 */
#include "features/shop/purchases.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "entry/sign_in/attribution.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "features/shop/draws.h"
#include "features/shop/iap_bridge.h"
#include "features/shop/shop_event.h"
#include "features/shop/ui_store_manager.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/new_day.h"
#include "player/records_of.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/hub_hooks.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Goods = StoreData::Goods;

namespace {

constexpr std::uint8_t googlePlay = 4;

// Warns only if the answer got lost, since then nobody knows whether the purchase took place.
// Other failures show nothing here.
void WarnIfLost(AskFailure failure) {
  if (failure.isLost) WarnOfLostPurchase();
}

void Announce() {
  SoundManager::Play(SoundDefine::FX::IMPACT_SHOP_BUY);
  ShowTooltipText("SysMsg_Acquire_item");
}

// Adds the goods to the inventory and collects them in `items` on the way. Without an inventory
// the result is empty, and HandlePurchase then announces the purchase instead of revealing a draw.
SharedItems Unpack(const Receive_Shop_Buy& bought) {
  SharedItems items;
  if (!GameItem::instance) return items;
  GameItem::instance->AddInventoryItemData(bought.listEquips, &items);
  GameItem::instance->AddInventoryItemData(bought.listBooks, &items);
  GameItem::instance->AddInventoryItemData(bought.listCost, &items);
  return items;
}

void HandlePurchase(const Receive_Shop_Buy& bought) {
  Purchase purchase{.items = Unpack(bought)};
  StoreData::Update(bought);
  // The answer doesn't say which goods were meant, so they come from the request that is waiting
  // for it. Without such a request, the data is still updated and the windows are told.
  if (const auto* asked = Asked<PurchaseRequest>()) {
    purchase.goods = asked->goods;
    // A quantity of 0 counts as one purchase.
    StoreData::UpdateAfterBuyItem(*asked->goods, std::max(Convert<int>(asked->m_nBuyQty), 1),
                                  StoreData::CostType{asked->m_nPayType});
    ThisAccount().Of<MissionRewards>().hasFreeGoods = false; // the list of goods tells, also after midnight
    RefreshShopDot();
    IsDraw(*asked->goods) && !purchase.items.empty() ? RevealDraw(purchase) : Announce();
  }
  NotifyChanged(Change::Shop);
}

// The answer itself is not read: its arrival means that the goods of the waiting request may be
// offered.
void HandlePreCheck(const Receive_Shop_Buy_Pre_Check&) {
  const auto* asked = Asked<PreCheckRequest>();
  if (asked && UI_StoreManager::instance) UI_StoreManager::instance->OfferAllowed(asked->goods);
}

void StartPayment(const Receive_Shop_InApp_Reserve& reply) {
  const auto& [product, order] = reply.result;
  LogMgr::Log(LogEnum::IAP, "SM_SHOP_INAPP_RESERVE {} {}", product, order);
  const auto* asked = Asked<PaymentRequest>();
  if (!asked) return;
  // The order must be listed before the channel opens, so that the result of the payment finds it.
  StoreData::openOrders.push_back({order, asked->goods, RealTime()});
  PayAtChannel(order, product, *asked->goods);
}

// Returns true if these goods are being bought already. With real money, other goods can be paid for at the
// same time. A payment counts as ended after some minutes, since the message about its end may get lost.
bool IsUnderWay(const StoreData::StoreItem& goods) {
  constexpr double longestPayment = 300; // seconds
  // Purchases without real money block each other, whatever the goods, until the server has
  // answered.
  if (goods.GetCostType() != StoreData::CostType::Cash) return IsAsked(CM_SHOP_BUY);
  // During a reservation there is no order yet, so all goods for real money have to wait. After
  // that only the same goods are blocked: an order placed at 1000 seconds blocks them until 1300.
  return IsAsked(CM_SHOP_INAPP_RESERVE) ||
         std::ranges::any_of(StoreData::openOrders, [&goods](const StoreData::Order& order) {
           return order.goods->id == goods.id && RealTime() < order.placedAt + longestPayment;
         });
}

// Removes the order and returns its goods. An empty `id` means the oldest order.
Goods TakeOrder(const std::string& id) {
  auto& orders = StoreData::openOrders;
  auto order = std::ranges::find(orders, id, &StoreData::Order::id);
  // New orders are added at the end, so the first one is the oldest. An id that is given but
  // unknown matches nothing and returns null.
  if (order == orders.end() && id.empty()) order = orders.begin();
  if (order == orders.end()) return nullptr;
  // Taken out before the erase, which destroys the order.
  const Goods goods = order->goods;
  orders.erase(order);
  return goods;
}

// Other messages have already updated currencies and stacks. Requests the shop's data again, because only the
// server knows what else has changed.
void FinishPayment(const Receive_Shop_InApp_Complete& paid) {
  CommonMethod::CreateEventOpenTooltip(Text("IDS_Shop_Success_Msg", ""));
  Announce();
  CountForAttribution("purchase");
  if (const Goods goods = TakeOrder(paid.wstrOrderID)) {
    // An order for real money has no quantity, so it counts as one purchase.
    StoreData::UpdateAfterBuyItem(*goods, 1, StoreData::CostType::Cash);
  } else {
    // No open order fits, for example because it was placed before the program was last started.
    // Its limit can't be counted here, but the request below brings the server's numbers.
    IapBridge::ResultRestoreItem(paid.wstrProductID);
  }
  ReadShop();
}

void HandleMission(const Receive_Shop_Mission_Complete& update) {
  // Has to go before the dot is refreshed, or the claimed reward would keep it lit.
  ThisAccount().Of<MissionRewards>().goodsOf.erase(update.m_nMissionID);
  StoreData::Update(update);
  RefreshShopDot();
  ShowTooltipText("IDS_Shop_PackagePurchase_Notic");
  NotifyChanged(Change::Shop);
}

// Notes for each reached mission the goods that it belongs to. Several missions may point to the
// same goods, and the dot stays on until the last of them is gone.
void HandleReached(const Receive_Shop_MissionPackage_Info_Change& update) {
  for (const auto& mission : update.listMissions)
    ThisAccount().Of<MissionRewards>().goodsOf[mission.m_nMissionId] = mission.m_nPackageId;
  RefreshShopDot();
  const auto shop = UI_StoreManager::instance;
  // The shop shows this progress only in its list of passes.
  if (shop && shop->clicked_store_status == UI_StoreManager::StoreStatus::MissionStore) ReadShop();
}

void ResetLimit(const Receive_Shop_PPurchaseLimit_Init& reset) {
  StoreData::ResetLimitItemBuyQuantity(static_cast<std::int32_t>(reset.shopID));
  EndShopEvent(reset.specialBuffID);
}

// Free goods and limits are known for all days, so only the windows have to read them again.
const DailyData freeGoods([] { NotifyChanged(Change::Shop); });
const PacketFamily shop(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Shop_All_Infos>({SM_SHOP_ALLINFOS}, [](const auto& received) {
    // Comes first, because the check below compares the waiting rewards with the new data.
    StoreData::Init(received);
    // Remove rewards that were claimed although the answer was lost.
    const auto isTaken = [](const auto& waiting) {
      const auto id = static_cast<std::int32_t>(waiting.first);
      // If the id belongs to a mission, its own progress decides, and the package is not looked
      // at.
      if (const auto* mission = StoreData::ProgressOf(id)) return mission->isComplete > 0;
      const auto* package = StoreData::PackageOf(id); // the last reward has the package's id
      const auto* purchase = package ? StoreData::PurchaseOf(*package) : nullptr;
      return purchase && purchase->getReward > 0;
    };
    MissionRewards& rewards = ThisAccount().Of<MissionRewards>();
    std::erase_if(rewards.goodsOf, isTaken);
    rewards.hasFreeGoods = false; // from now on, the list of goods tells
    RefreshShopDot();
    NotifyChanged(Change::Shop);
  });
  handlers.On<Receive_Shop_Buy>({SM_SHOP_BUY}, HandlePurchase);
  handlers.On<Receive_Shop_Buy_Pre_Check>({SM_SHOP_BUY_PRE_CHECK}, HandlePreCheck);
  handlers.On<Receive_Shop_InApp_Reserve>({SM_SHOP_INAPP_RESERVE}, StartPayment);
  handlers.On<Receive_Shop_InApp_Complete>({SM_SHOP_INAPP_COMPLETE}, FinishPayment);
  handlers.On<Receive_Shop_Mission_Complete>({SM_SHOP_MISSION_COMPLETE}, HandleMission);
  handlers.On<Receive_Shop_MissionPackage_Info_Change>({SM_SHOP_MISSIONPACKAGE_INFO_CHANGE}, HandleReached);
  handlers.On<Receive_Shop_PPurchaseLimit_Init>({SM_SHOP_PPURCHASELIMIT_INIT}, ResetLimit);
});

} // namespace

// Without the channel's handler nothing opens, and the listed order blocks its goods until it
// times out.
void PayAtChannel(const std::string& order, const std::string& product, const StoreData::StoreItem& goods) {
  if (QuickSDKEventHandler::instance)
    QuickSDKEventHandler::instance->BuyProduct(
        order, product, Text(goods.title, std::to_string(goods.product_amount)), goods.GetCostValue());
}

// goodsOf stores the ids of goods, so the mission package has to be translated first. If package
// 12 belongs to goods 340, the entry 5 -> 340 makes the answer true.
bool MissionRewards::WaitIn(std::int32_t missionPackageId) const {
  const auto* goods = StoreData::PackageOf(missionPackageId);
  return goods && std::ranges::count(goodsOf | std::views::values, goods->id) > 0;
}

void NoteFreeGoods() {
  ThisAccount().Of<MissionRewards>().hasFreeGoods = true;
  RefreshShopDot();
}

// The dot has three sources: the note about free goods, which holds until the list of goods
// arrives, free tickets in that list, and unclaimed rewards. Call this after a change to any of
// them.
void RefreshShopDot() {
  const MissionRewards& rewards = ThisAccount().Of<MissionRewards>();
  const bool isOn = rewards.hasFreeGoods || StoreData::IsTicketItems() || !rewards.goodsOf.empty();
  MarkShopButton(isOn);
  if (UI_MainCategory::instance) UI_MainCategory::instance->SetDirty(eEventDelegate::STORE, isOn);
}

// The body reads `goods` because `bought` has been moved from and is empty by then. The request
// keeps the goods so that HandlePurchase can find them when the answer arrives.
PurchaseRequest::PurchaseRequest(Goods bought, int count)
    : Request_Shop_Buy(CM_SHOP_BUY), goods(std::move(bought)) {
  m_nShopVersion = static_cast<std::uint32_t>(StoreData::version);
  m_nShopID = static_cast<std::uint32_t>(goods->id);
  m_nShopType = goods->shop_type;
  m_nPayType = static_cast<std::uint8_t>(goods->GetCostType());
  m_nBuyQty = static_cast<std::uint32_t>(count);
}

PreCheckRequest::PreCheckRequest(Goods wanted)
    : Request_Shop_Buy_Pre_Check(CM_SHOP_BUY_PRE_CHECK), goods(std::move(wanted)) {
  m_nShopVersion = static_cast<std::uint32_t>(StoreData::version);
  m_nShopID = static_cast<std::uint32_t>(goods->id);
  m_nShopType = goods->shop_type;
}

PaymentRequest::PaymentRequest(Goods bought)
    : Request_Shop_InApp_Reserve(CM_SHOP_INAPP_RESERVE), goods(std::move(bought)) {
  info = {googlePlay, goods->GetProductID()};
}

// Reads the shop again once the connection is back, so that the player can see whether the
// purchase counted.
void WarnOfLostPurchase() {
  WhenReconnected([] {
    ReadShop();
    ShowAlert(Text("IDS_Shop_Unanswered"));
  });
}

bool IsDraw(const StoreData::StoreItem& goods) {
  return goods.play_open_scene == 1 || goods.play_open_scene == 2;
}

// Returns false if nothing was sent because the goods are being bought already or have no product
// id. `count` matters only without real money.
bool Buy(const Goods& goods, int count) {
  if (IsUnderWay(*goods)) {
    ShowTooltipText("IDS_Shop_Under_Way");
    return false;
  }
  if (goods->GetCostType() != StoreData::CostType::Cash)
    return AskOnce(PurchaseRequest(goods, count), {.answered = Nothing, .otherwise = WarnIfLost});
  const PaymentRequest payment(goods);
  if (payment.info.wstrProductID.empty()) return false;
  LogMgr::Log(LogEnum::IAP, "CM_SHOP_INAPP_RESERVE marketType : {}, productId : {}", payment.info.nAppStoreCd,
              payment.info.wstrProductID);
  return AskOnce(payment, NoCallbacks());
}

// The server wants the idx of the purchase. A mission's progress knows it. For the last reward,
// `missionId` is the id of the mission package, so the purchase is found through the package.
void ClaimMissionReward(std::int32_t missionId) {
  Request_Shop_Mission_Complete request(CM_SHOP_MISSION_COMPLETE);
  request.m_nMissionID = static_cast<std::uint32_t>(missionId);
  if (const auto* progress = StoreData::ProgressOf(missionId)) {
    request.m_nPackageIdx = static_cast<std::uint64_t>(progress->packageIdx);
  } else {
    const auto* package = StoreData::PackageOf(missionId);
    const auto* purchase = package ? StoreData::PurchaseOf(*package) : nullptr;
    if (!purchase)
      return LogMgr::LogWarning(LogEnum::Default,
                                "Event_ClickedMissionReward RES_ShopPackageGoodsEntity is null");
    request.m_nPackageIdx = static_cast<std::uint64_t>(purchase->idx);
  }
  // If the answer is lost, the reward may have been claimed all the same. The fresh data then
  // shows this, and the handler of SM_SHOP_ALLINFOS removes it from the waiting rewards.
  AskOnce(request, {.answered = Nothing, .otherwise = [] { WhenReconnected([] { ReadShop(); }); }});
}

// The answer is stored by the handler of SM_SHOP_ALLINFOS, which also notifies the windows, so
// callers need `then` only for a step of their own.
void ReadShop(std::function<void()> then) {
  Request_Shop_All_Infos request(CM_SHOP_ALLINFOS);
  request.nShopVersion = static_cast<std::uint32_t>(StoreData::version);
  AskOrJoin(request, {std::nullopt, std::move(then), Nothing});
}
