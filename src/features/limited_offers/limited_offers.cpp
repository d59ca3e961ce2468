/*
 * Stores on the device when each limited offer ends, and works out from that which offers to show.
 * The stored entry is also the sign that an offer has started; it isn't removed here, so an offer
 * whose time is up still counts as started.
 */
#include "features/limited_offers/limited_offers.h"

#include <set>

#include "engine/base/date.h"
#include "engine/base/format.h"
#include "engine/host/store.h"
#include "features/limited_offers/ui_popup_store_listitem.h"
#include "player/account/user_info.h"
#include "player/store_key.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"

namespace {

std::string KeyOf(const TableDataEventMissionLimitShop& offer) {
  return StoreKey(fmt::format("{}{}", UI_PopupStoreListitem::list_item_name, offer.reference_id),
                  KeyOwner::Account);
}

constexpr std::string_view endPattern = "yyyy-MM-dd-HH-mm-ss";

} // namespace

bool HasOfferStarted(const TableDataEventMissionLimitShop& offer) {
  return Store().Has(KeyOf(offer));
}

// Returns no more than the offer's whole time, because the device's clock may have been put back since.
double SecondsLeftOf(const TableDataEventMissionLimitShop& offer) {
  const auto end = ParseDate(Store().GetText(KeyOf(offer)), endPattern);
  const std::chrono::duration<double> longest = std::chrono::minutes(offer.durationtime);
  // With a duration of 60 minutes, a clock put back by two hours still gives at most 60 minutes.
  // An end that has passed, or a text that can't be parsed, gives 0.
  return end ? std::clamp(std::chrono::duration<double>(*end - LocalNow()), longest * 0, longest).count() : 0;
}

void StartOffer(const TableDataEventMissionLimitShop& offer) {
  const DateTime end = LocalNow() + std::chrono::minutes(offer.durationtime);
  Store().SetText(KeyOf(offer), FormatDate(end, endPattern));
  RefreshOfferButtons();
}

bool IsOfferOpen(const TableDataEventMissionLimitShop& offer) {
  return offer.showlevel > 0 ? UserInfo::instance().GetLevel() >= offer.showlevel : SecondsLeftOf(offer) > 0;
}

const TableDataEventMissionLimitShop* OfferOf(std::int32_t group) {
  for (const auto* offer : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    if (offer->group_id == group && !UI_PopupStoreListitem::isSoldOut(offer->ShopId)) return offer;
  }
  return nullptr;
}

// Returns the offers to show, one for each open group. A group is open as soon as its first offer is.
std::vector<const TableDataEventMissionLimitShop*> OpenOffers() {
  std::vector<const TableDataEventMissionLimitShop*> open;
  std::set<std::int32_t> groups;
  for (const auto* first : TableManager::instance->tableDataEventMissionLimitShop.GetDatas()) {
    // The group is recorded before the offer is tested, so only its first row can open it; if that
    // row is closed, later rows are skipped too.
    if (!groups.insert(first->group_id).second || !IsOfferOpen(*first)) continue;
    const auto* offer = OfferOf(first->group_id);
    // The offer may be a later row than the first, when earlier ones are sold out. It is listed if
    // it hasn't started yet, but dropped once its time has run out.
    if (offer && (!HasOfferStarted(*offer) || IsOfferOpen(*offer))) open.push_back(offer);
  }
  return open;
}
