/*
 * Sends the requests that put equipment on the hero, for a single piece or a whole set, and
 * reports the gain in power. AskToPutOnAll puts a question in front of PutOnAll when a piece would
 * bind, while PutOn relies on a note from its caller. PutOn also starts the wait for the new
 * power; PutOnAll leaves ShowPowerGain to its caller.
 */
#include "gear/items/put_on.h"

#include "core/helpers/lasting_routine.h"
#include "engine/base/game_time.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/power_popups.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"

namespace {

// Waits, because the server sends the new power a moment after the item is put on.
Routine ShowPowerRise() {
  constexpr double longestWait = 3;
  const auto power = [] { return static_cast<std::int32_t>(UserInfo::instance().GetTotalPower(true)); };
  // The old power must be read before the wait. A change from 1000 to 1200 shows 1200 with a gain
  // of 200; a drop, or no change within 3 seconds, shows nothing.
  const std::int32_t before = power();
  const double end = RealTime() + longestWait;
  co_await Until([=] { return power() != before || RealTime() > end; });
  if (power() > before)
    CommonMethod::CreateEventOpenIncreasedCombatPower(power(), power() - before, false, false);
}

} // namespace

bool BindsWhenWorn(const BaseEquipItem& piece) {
  return CommandNumber(bindingCommand) == 1 && piece.belong == 0;
}

bool AnyBindsWhenWorn(const SharedItems& pieces) {
  return std::ranges::any_of(
      pieces, [](const SharedItem& item) { return item->equip_item && BindsWhenWorn(*item->equip_item); });
}

void PutOn(const BaseEquipItem& piece) {
  Request_Equip_Equip request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_EQUIP);
  request.info = {.item_DB_index = static_cast<std::uint64_t>(piece.ID),
                  .equip_set = static_cast<std::uint8_t>(UserInfo::instance().GetQuickEquipSlotIndex()),
                  .equip_type = static_cast<std::uint8_t>(piece.EquipType)};
  SendRequest(request);
  ShowPowerGain();
}

void PutOnAll(const SharedItems& pieces, std::int32_t set) {
  Request_Equip_AutoEquip request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_AUTOEQUIP);
  request.info.equip_set = static_cast<std::uint8_t>(set);
  // Writes through begin() without growing the array, so it must have room for every piece.
  std::ranges::transform(pieces, request.info.item_DB_index.begin(), [](const SharedItem& piece) {
    return static_cast<std::uint64_t>(piece->GetUniqueID());
  });
  AskOnce(request, NoCallbacks());
}

void AskToPutOnAll(const SharedItems& pieces, std::int32_t set) {
  if (!AnyBindsWhenWorn(pieces)) return PutOnAll(pieces, set);
  // Copies the list, because the answer comes after this call has returned.
  AskPlayer({.text = Text("IDS_Itme_attribution_Desc01"), .onYes = [pieces, set] { PutOnAll(pieces, set); }});
}

void ShowPowerGain() {
  StartLastingRoutine(ShowPowerRise());
}
