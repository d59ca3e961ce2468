// The costume shop, whose goods the hub keeps between openings, and the limited offers.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "features/costume_shop/costume_item_data.h"
#include "features/costume_shop/ui_costume_shop.h"
#include "features/limited_offers/limited_offers.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/shop/store_data.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"

namespace {

constexpr HubWindow costumeShop{"Prefabs/OutGame/Store/Costume/UI_CostumeShop",
                                &SupportManager::ISCostumeShop, true};
constexpr HubWindow offers{"Prefabs/OutGame/Store/StoreUI/UI_PopupStore", &SupportManager::IsPopupStore};

// Asked by the open window, not to open it.
struct CostumesAgain : Request_Shop_Costume_Infos {
  using Request_Shop_Costume_Infos::Request_Shop_Costume_Infos;
};

// In place of the one that is open.
Ref<UI_PopupStore> MakePopupStore(SupportManager& hub) {
  // Closes the old offer while popupStore still points to it; the new window overwrites that
  // reference below.
  if (hub.IsPopupStore && hub.popupStore) hub.popupStore->CloseEvent();
  const auto window = hub.OpenWindow(offers);
  if (!window) return {};
  window->SetLocalPosition(Vec3(0));
  return hub.popupStore = window->Get<UI_PopupStore>();
}

} // namespace

void ReadCostumesAgain() {
  // CostumeShopOpenSuccess recognises the answer by this separate type. As a plain request, its
  // answer would be dropped while the shop is open.
  AskOnce(CostumesAgain(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS)); // whatever the version
}

void SupportManager::OpenCostumeShop() {
  Request_Shop_Costume_Infos request(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS);
  // Tells the server which version of the goods the hub holds. If the answer's nNewVersion is 0,
  // the goods already held are kept.
  request.nShopVersion = ShopVersion;
  SendRequest(request);
}

// Serves two kinds of answers. One to OpenCostumeShop opens the window; if the shop is open
// already, the whole answer is dropped, its version included. One to ReadCostumesAgain updates the
// data and posts CostumeShopBuySuccess, but opens no window.
void SupportManager::CostumeShopOpenSuccess(const Receive_Shop_Costume_Infos& data) {
  const bool isAgain = Asked<CostumesAgain>();
  if (ISCostumeShop && !isAgain) return;
  ShopVersion = static_cast<int>(data.nShopVersion);
  if (data.nNewVersion != 0) CostumeShopDataSsetting(data);
  if (isAgain) {
    EventManager::instance().CreateEventRegister(eEventMainKey::EMK_COSTUME_SHOP,
                                                 CommonEvent::CostumeShopBuySuccess);
    return;
  }
  const auto window = OpenWindow(costumeShop);
  if (!window) return;
  window->name = "UI_CostumeShop";
  window->Get<UI_CostumeShop>()->Init();
}

// Replaces all goods, so a pointer from GetCostumeShopData must not be kept across this call. An
// item counts as bought if its id occurs in listPurchaselimit. If an id comes twice for one job,
// try_emplace keeps the first.
void SupportManager::CostumeShopDataSsetting(const Receive_Shop_Costume_Infos& data) {
  CostumeShopData.clear();
  for (const auto& goods : data.listCostume) {
    const auto entry = std::make_shared<CostumeItemData>();
    entry->Data = goods;
    entry->IsBuy =
        std::ranges::count(data.listPurchaselimit, goods.nID, &CSPACKET_SHOP_PURCHASE_LIMIT::m_nID) > 0;
    CostumeShopData[goods.m_nBuy_Job].try_emplace(goods.nID, entry);
  }
}

const SupportManager::CostumeGoods* SupportManager::GetCostumeShopData(std::int32_t CharacterType) const {
  const auto found = CostumeShopData.find(CharacterType);
  return found == CostumeShopData.end() ? nullptr : &found->second;
}

// Marks the item in the hub's own data, without a request. Unknown characters and items are
// ignored, and the mark lasts until the goods are replaced.
void SupportManager::CostumeBuyDataSetting(std::int32_t CharacterType, std::int32_t itemId) {
  const CostumeGoods* goods = GetCostumeShopData(CharacterType);
  if (goods && goods->contains(itemId)) goods->at(itemId)->IsBuy = true;
}

void SupportManager::CloseCostumeShop() {
  CloseWindow(costumeShop);
}

// Before the client has read the shop, there is nothing to offer.
void SupportManager::InitPopupStore(int group_id) {
  if (StoreData::IsInit()) OpenPopupStore(group_id);
}

void SupportManager::OpenPopupStore(int _group_id) {
  if (const auto store = MakePopupStore(*this)) store->OpenPopupStore(_group_id);
}

void SupportManager::CheckPopupStoreOpen(int nextLevel) {
  for (const auto* offer : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    const int level = offer->showlevel;
    // The level passed in and the one just below it fit: with nextLevel 30, offers for 29 and 30
    // pass, while 28 and 31 don't. Level 0 never passes, not even with nextLevel 1.
    if (level == 0 || level > nextLevel || level < nextLevel - 1 || HasOfferStarted(*offer)) continue;
    if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowPopupStoreIcon();
    // Returns at the first row that fits, so one call opens at most one offer.
    return CommonMethod::GoPopupShop(offer->group_id);
  }
}
