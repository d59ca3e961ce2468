#include "features/limited_offers/ui_popup_store.h"

#include "engine/widgets/label.h"
#include "features/limited_offers/limited_offers.h"
#include "features/shop/go_shop.h"
#include "features/shop/goods_contents.h"
#include "features/shop/goods_price.h"
#include "features/shop/product_notice.h"
#include "features/shop/purchases.h"
#include "features/shop/store_data.h"
#include "player/changes.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_PopupStore);

namespace {

const PageOf<UI_PopupStore> offersPage(Page::Offers, {.path = "Prefabs/OutGame/Store/StoreUI/UI_PopupStore"},
                                       [] { UI_PopupStore::Open(-1); });

Routine OpenOnceFree(const TableDataEventMissionLimitShop* offer) {
  co_await Seconds(5); // the message about the new level comes first
  co_await Until(MayAdvertise);
  // The player may have changed his hero or seen the offer already.
  if (IsOfferOpen(*offer) && !HasOfferStarted(*offer)) CommonMethod::GoPopupShop(offer->group_id);
}

} // namespace

void UI_PopupStore::Describe(Kind<UI_PopupStore>& kind) {
  using Self = UI_PopupStore;
  kind.Widget("PopupStore/Tabs/Grid", &Self::buttonTable);
  kind.Widget("PopupStore/Left_Tab/Items", &Self::itemsObject);
  kind.Widget("PopupStore/Left_Tab/lbl_packagename", &Self::packageNameLabel);
  kind.Widget("PopupStore/Left_Tab/btn_buy/lbl_cost", &Self::costLabel);
  kind.Operation("OnClickbuyItem", &Self::OnClickbuyItem);
  kind.Operation("OnClickCloseButton", &Self::OnClickCloseButton);
}

// Closes the window first if it is open.
void UI_PopupStore::Open(int group) {
  if (IsOpen(Page::Offers)) instance->CloseEvent();
  if (const auto window = offersPage.Make()) window->OpenPopupStore(group);
}

void UI_PopupStore::OfferFrom(int level) {
  for (const auto* offer : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    const int shown = offer->showlevel;
    if (shown == 0 || shown > level || shown < level - 1 || HasOfferStarted(*offer)) continue;
    RefreshOfferButtons();
    if (NoticeManager::instance) NoticeManager::instance->StartRoutine(OpenOnceFree(offer));
    return;
  }
}

void UI_PopupStore::OpenPopupStore(int group) {
  backEntry.Open(UI_POPUP_STATE::POPUP_STORE, {this, &UI_PopupStore::CloseEvent});
  OnChange(*this, Change::Shop, [this] {
    if (!Object().Leaving()) Show(shownGroup);
  });
  Show(group);
}

void UI_PopupStore::CloseEvent() {
  Object().Destroy();
}

// Shows the offers of `group`, or of the first group if `group` has nothing to sell.
void UI_PopupStore::Show(int group) {
  // Show no offers until the client has the shop's data.
  const auto offers = StoreData::IsInit() ? OpenOffers() : decltype(OpenOffers())();
  tabs.Fill(offers, "Prefabs/OutGame/Store/StoreUI/UI_PopupStoreListItem", *buttonTable,
            [](UI_PopupStoreListitem& tab, const auto* offer) { tab.SetTab(*offer); });
  RefreshOfferButtons();
  const auto shown = std::ranges::find(offers, group, &TableDataEventMissionLimitShop::group_id);
  if (!offers.empty()) return SetLeftTab((shown != offers.end() ? *shown : offers.front())->group_id);
  ShowTooltipText("IDS_Trade_Buy_Success");
  backEntry.Close();
}

void UI_PopupStore::SetLeftTab(int group) {
  const auto* offer = OfferOf(group);
  storeitem = offer ? StoreData::Find(limitedPackages, offer->ShopId) : nullptr;
  if (!storeitem) return Show(-1);
  shownGroup = group;
  for (std::size_t i = 0; i < tabs.Count(); ++i) tabs[i].SetTabActive(tabs[i].group_id == group);
  packageNameLabel->SetText(Text(storeitem->title));
  costLabel->Show(*storeitem);
  ShowRewards(contents, UnpackedContentsOf(*storeitem), *itemsObject);
}

void UI_PopupStore::OnClickbuyItem() {
  // The window may close while the question is open, because the time of any offer is up.
  OfferPlayer(Text("IDS_System_ShopBuyDesc"), [goods = storeitem] { Buy(goods); });
}
