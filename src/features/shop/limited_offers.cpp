/*
 * Keeps the end of each limited offer on the device, as text in local time under a key made from
 * the offer's reference_id. The other functions only read what StartOffer wrote.
 */
#include "features/shop/limited_offers.h"

#include "engine/base/date.h"
#include "engine/base/format.h"
#include "engine/host/store.h"
#include "features/shop/ui_popup_store_listitem.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "tables/rows/event_tables.h"

namespace {

std::string KeyOf(const TableDataEventMissionLimitShop& offer) {
  return fmt::format("{}{}", UI_PopupStoreListitem::list_item_name, offer.reference_id);
}

constexpr std::string_view endPattern = "yyyy-MM-dd-HH-mm-ss";

} // namespace

bool HasOfferStarted(const TableDataEventMissionLimitShop& offer) {
  // The end time stays stored after it has passed, so an ended offer still counts as started.
  return Store().Has(KeyOf(offer));
}

double SecondsLeftOf(const TableDataEventMissionLimitShop& offer) {
  const auto end = ParseDate(Store().GetText(KeyOf(offer)), endPattern);
  // An offer of 90 minutes started at 12:00 ends at 13:30, so at 13:00 this gives 1800. Text that
  // can't be parsed gives 0.
  return end ? std::max(std::chrono::duration<double>(*end - LocalNow()).count(), 0.0) : 0;
}

void StartOffer(const TableDataEventMissionLimitShop& offer) {
  const DateTime end = LocalNow() + std::chrono::minutes(offer.durationtime);
  Store().SetText(KeyOf(offer), FormatDate(end, endPattern));
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowPopupStoreIcon();
}
