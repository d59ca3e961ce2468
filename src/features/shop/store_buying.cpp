// Buying, from the touch on some goods to the request, with the questions in between.
#include "core/events/notices.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/shown_goods.h"
#include "features/shop/ui_popup_buy_item.h"
#include "features/shop/ui_store_manager.h"
#include "features/shop/ui_store_package_notice.h"
#include "features/shop/ui_store_panel_select_goods.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"

using Goods = StoreData::Goods;
using Popular = StoreData::PopularItem;

namespace {

constexpr double secondsBetweenPurchases = 1;

// Claims the package's last reward. Returns false if there is none to claim: the package is on sale, or its
// missions aren't complete.
bool ClaimLastReward(std::int32_t package) {
  const bool isDue = StoreData::CheckPackageState(package) == StoreData::PackageState::EnableReceive;
  if (isDue) ClaimMissionReward(package);
  return isDue;
}

} // namespace

void UI_StoreManager::EventClickedBuyItemButton(const Goods& goods) {
  if (!enable_buying || Refuses(*goods)) return;
  if (goods->category == StoreData::DP_CATEGORY && goods->purchase_id == 0) return selectGoods->Open(goods);
  if (goods->shop_type == ShopType::PACKAGE) return packageNotice->Open(goods);
  CheckCostTypeBeforeBuy(goods);
}

// Tells the player why he can't buy the goods, before any question or payment. Returns false if he can.
bool UI_StoreManager::Refuses(const StoreData::StoreItem& goods) {
  if (const std::string reason = LockOf(goods); !reason.empty()) {
    CommonMethod::CreateEventOpenTooltip(reason);
    return true;
  }
  if (!goods.IsSoldOut()) return false;
  if (IsSoldAgain(goods)) {
    OfferLimitReset(goods);
  } else {
    ShowTooltipText("IDS_Shop_SOLDOUT");
  }
  return true;
}

void UI_StoreManager::OfferLimitReset(const StoreData::StoreItem& goods) {
  const auto* event = RunningShopEvent();
  AskPlayer({.title = event->buffName,
             .text = Text(event->buffDesc),
             .yes = "IDS_System_Button_Reset",
             .onYes = AnswerTo(*this, [id = goods.id] {
               Request_Shop_PPurChaseLimit_Init request(WorldMap_CM_Protocol::CM_SHOP_PPURCHASELIMIT_INIT);
               request.shopID = static_cast<std::uint32_t>(id);
               // Sold out goods are at the end of the list. Now these return to their old place there.
               const auto follow = [id] {
                 if (instance) instance->Reveal(id);
               };
               AskOnce(request,
                       {.answered = follow, .otherwise = [] { WhenReconnected([] { ReadShop(); }); }});
             })});
}

void UI_StoreManager::EventClickedBuyPopularItemButton(const StoreData::PopularItem& popular) {
  const Goods goods = StoreData::Find(static_cast<std::int32_t>(popular.m_nGoodsID));
  if (!enable_buying || !goods) return;
  const std::int32_t package = goods->mission_package_id;
  if (popular.IsBoughtHere() && package != 0 && ClaimLastReward(package)) return;
  switch (popular.m_nGoodsGetType) {
    case Popular::buys:
    case Popular::buysToo:
      return EventClickedBuyItemButton(goods);
    case Popular::asksFirst:
      if (!Refuses(*goods)) AskOnce(PreCheckRequest(goods), NoCallbacks());
      return;
    case Popular::leadsToCategory:
    case Popular::leadsToRealMoney:
      selected_category = goods->category;
      Refresh();
      return Reveal(goods->id);
    default:
      return;
  }
}

// The button buys the package, or claims its last reward when all missions are complete.
void UI_StoreManager::EventClickedBuyMissionItemButton() {
  if (!enable_buying || selectedMissionPackage == 0) return;
  if (ClaimLastReward(selectedMissionPackage)) return;
  const Goods goods = StoreData::FindMissionPackage(selectedMissionPackage);
  if (goods && !Refuses(*goods)) AskOnce(PreCheckRequest(goods), NoCallbacks());
}

// Handles the server's permission to buy. Ignores it if another question is open meanwhile.
void UI_StoreManager::OfferAllowed(const Goods& goods) {
  if (!popupBuyItem->Object().Active()) CheckCostTypeBeforeBuy(goods);
}

// Asks the player to confirm, except for free goods and for real money, where the platform asks.
void UI_StoreManager::CheckCostTypeBeforeBuy(const Goods& goods) {
  goods->GetCostType() == StoreData::CostType::Normal ? popupBuyItem->Open(goods) : BuyItem(goods);
}

void UI_StoreManager::BuyItem(const Goods& goods, int count) {
  if (!enable_buying || !Buy(goods, count)) return;
  enable_buying = false;
  CallLater("EnableBuy", secondsBetweenPurchases);
  selectGoods->Close(); // its button would offer the same goods again
}

void UI_StoreManager::CloseQuestions() {
  popupBuyItem->Close();
  selectGoods->Close();
  packageNotice->Close();
}

// Closes all open questions, because they may name old prices, and requests the shop's data.
void UI_StoreManager::ReadAnew() {
  if (instance) instance->CloseQuestions();
  ReadShop();
}
