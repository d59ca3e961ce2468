/*
 * Looks every ten seconds for the first unsold offer whose condition matches the button's
 * tabState, starts its time if the shop sells it, and runs the countdown. Searching again lets the
 * button move on to another offer after a purchase.
 */
#include "features/limited_offers/ui_button_popup_store_time.h"

#include "engine/base/format.h"
#include "features/limited_offers/limited_offers.h"
#include "features/limited_offers/ui_popup_store_listitem.h"
#include "features/shop/go_shop.h"
#include "features/shop/store_data.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/countdown.h"

COMPONENT(UI_ButtonPopupStoreTime);

namespace {

constexpr double secondsBetweenSearches = 10;
// An offer with 13 hours or more left stays hidden. One with 14 hours left appears at the first
// search after more than an hour has passed.
constexpr std::int64_t longestShown = 13 * 3600; // seconds

} // namespace

void UI_ButtonPopupStoreTime::Describe(Kind<UI_ButtonPopupStoreTime>& kind) {
  kind.Widget("btn/lbl_time", &UI_ButtonPopupStoreTime::timeLabel);
  kind.Member("tabState", &UI_ButtonPopupStoreTime::tabState);
  kind.Operation("OnClickTimeButton", &UI_ButtonPopupStoreTime::OnClickTimeButton);
}

void UI_ButtonPopupStoreTime::OnEnable() {
  timeLabel->text = [](const TimeLeft& left) {
    return Text("IDS_LimitShop_Event_Count_Title", HoursToSeconds(left.total));
  };
  StartRoutine(Search());
}

Routine UI_ButtonPopupStoreTime::Search() {
  while (true) {
    SetTimeLabel();
    co_await Seconds(secondsBetweenSearches);
  }
}

const TableDataEventMissionLimitShop* UI_ButtonPopupStoreTime::FindOffer() const {
  for (const auto* offer : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    if (offer->conditionType == tabState && !UI_PopupStoreListitem::isSoldOut(offer->ShopId)) return offer;
  }
  return nullptr;
}

void UI_ButtonPopupStoreTime::SetTimeLabel() {
  const auto* offer = FindOffer();
  // The start is stored before the time left is read below, so a new offer can appear in the same
  // pass. An offer that the shop doesn't sell isn't started, and its time doesn't run down.
  if (offer && !HasOfferStarted(*offer) && StoreData::Sells(limitedPackages, offer->ShopId))
    StartOffer(*offer);
  const double left = offer ? SecondsLeftOf(*offer) : 0;
  Show(left > 0 && left < longestShown);
  // The callback hides the button when the countdown ends, without waiting up to ten seconds for
  // the next search.
  timeLabel->RunTo(ServerTimeIn(left), [this] { Show(false); });
}

// Hides the button by its size, because an inactive object couldn't search for offers.
void UI_ButtonPopupStoreTime::Show(bool isShown) {
  Object().SetLocalScale(Vec3(isShown ? 1 : 0));
}

void UI_ButtonPopupStoreTime::OnClickTimeButton() {
  CloseUIAll();
  CommonMethod::GoPopupShop(-1);
}
