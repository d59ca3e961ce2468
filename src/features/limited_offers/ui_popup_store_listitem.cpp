/*
 * Shows one group of limited offers as a tab and answers whether offers can still be bought.
 * SetTab fills the tab from a row of the offers' table and remembers its group, which a click
 * passes to the UI_PopupStore above the tab.
 */
#include "features/limited_offers/ui_popup_store_listitem.h"

#include "engine/widgets/label.h"
#include "features/limited_offers/limited_offers.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/shop/store_data.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/countdown.h"

COMPONENT(UI_PopupStoreListitem);

using Self = UI_PopupStoreListitem;

void Self::Describe(Kind<Self>& kind) {
  kind.Widget("lbl_tabName", &Self::titleLabel);
  kind.Widget("lbl_time", &Self::timeLabel);
  kind.Widget("spt_bg", &Self::bgActiveSprite);
  kind.Widget("spt_bg_unactive", &Self::inactiveBgSprite);
  kind.Operation("OnClickListItem", &Self::OnClickListItem);
}

bool Self::IconActive() {
  return std::ranges::any_of(
      TableManager::instance->tableDataEventMissionLimitShop.GetDatas(),
      [](const auto* offer) { return IsOfferOpen(*offer) && !isSoldOut(offer->ShopId); });
}

bool Self::isBuyFinish(std::int32_t groupId) {
  return OfferOf(groupId) == nullptr;
}

bool Self::isSoldOut(std::int32_t shopid) {
  const auto goods = StoreData::Find(limitedPackages, shopid);
  // Before the shop's data has arrived, a failed search proves nothing, so the goods don't count
  // as sold out yet.
  return goods ? goods->IsSoldOut() : StoreData::IsInit();
}

void Self::SetTab(const TableDataEventMissionLimitShop& offer) {
  group_id = offer.group_id;
  titleLabel->SetText(Text(offer.desc));
  // Showing the tab is what starts a new offer, so this comes before the remaining time is read.
  if (!HasOfferStarted(offer)) StartOffer(offer);
  // Only a showlevel of 0 gives a countdown. With a showlevel of 12, for example, the time label
  // is hidden and no countdown is set.
  const bool isTimed = offer.showlevel == 0;
  timeLabel->Object().SetActive(isTimed);
  if (isTimed)
    timeLabel->RunTo(ServerTimeIn(SecondsLeftOf(offer)),
                     [this] { Object().GetAbove<UI_PopupStore>()->OnClickCloseButton(); });
}

void Self::SetTabActive(bool isActive) {
  bgActiveSprite->SetActive(isActive);
  inactiveBgSprite->SetActive(!isActive);
}

void Self::OnClickListItem() {
  Object().GetAbove<UI_PopupStore>()->SetLeftTab(group_id);
}
