// The special buff's count-down, buff items that are used again, and the wait between advertisements.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "features/bag/ui_char_management.h"
#include "features/costume_shop/ui_costume_shop.h"
#include "features/items/ui_popup_etc_item_info.h"
#include "features/shop/ui_store_manager.h"
#include "hud/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"

namespace {

// Other buffs are stored and counted down too, but are never chosen for display.
bool HasDisplay(const CSPACKET_SPECIALBUFFINFO& buff) {
  return buff.buffID == 1 || buff.buffID == 2;
}

bool Owns(std::int32_t material) {
  return GameItem::instance &&
         std::ranges::any_of(GameItem::instance->GetFindItem_Category(ItemCategory::CONSUM),
                             [material](const auto& item) { return item->GetTableID() == material; });
}

} // namespace

void SupportManager::SetSpecialEventBuffs(std::span<const CSPACKET_SPECIALBUFFINFO> buffs) {
  // Cleared first, so that a buff missing from the new list counts as ended, even if it is the one
  // on display.
  dic_AllSpecialBuffInfo.clear();
  for (const auto& buff : buffs) dic_AllSpecialBuffInfo[buff.buffID] = buff;
  ChooseSpecialEventBuff();
}

void SupportManager::AddSpecialEventBuff(const CSPACKET_SPECIALBUFFINFO& data) {
  dic_AllSpecialBuffInfo[data.buffID] = data;
  ChooseSpecialEventBuff();
}

void SupportManager::EndSpecialEventBuff(int eventBuffID) {
  dic_AllSpecialBuffInfo.erase(eventBuffID);
  ChooseSpecialEventBuff();
}

// One is shown for as long as the server says that it runs, then the next.
void SupportManager::ChooseSpecialEventBuff() {
  if (const auto shown = dic_AllSpecialBuffInfo.find(currentEventBuffInfo.buffID);
      shown != dic_AllSpecialBuffInfo.end()) {
    // The shown buff still runs. Its count-down reads this member on each pass, so it goes on with
    // the new time and needs no restart.
    currentEventBuffInfo = shown->second;
    return;
  }
  // A buffID of 0 means that none is shown. The old buff must be released before the next is
  // applied, because both use the same routine, and releasing stops it.
  if (currentEventBuffInfo.buffID != 0) ReleaseSpecialEventBuff();
  const auto next =
      std::ranges::find_if(dic_AllSpecialBuffInfo, [](const auto& buff) { return HasDisplay(buff.second); });
  currentEventBuffInfo = next == dic_AllSpecialBuffInfo.end() ? CSPACKET_SPECIALBUFFINFO() : next->second;
  if (currentEventBuffInfo.buffID != 0) ApplySpecialEventBuff();
}

void SupportManager::ApplySpecialEventBuff() {
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowShopEventNotice(true);
  StartRoutine("EventRemainTime");
}

void SupportManager::ReleaseSpecialEventBuff() {
  StopRoutine("EventRemainTime");
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShowShopEventNotice(false);
  Tell(Change::Shop); // prices have changed
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_COSTUME_SHOP,
                                               CommonEvent::CostumeShopEventSetting);
}

Routine SupportManager::EventRemainTime() {
  // With an AffectTime of 3 the displays show 2, 1 and 0, a second each, and the buff ends after
  // three seconds.
  while (currentEventBuffInfo.AffectTime > 0) {
    const auto left = static_cast<int>(--currentEventBuffInfo.AffectTime);
    // The stored buffs lose time along with the shown copy, so one that is shown later starts with
    // what is really left. The minimum keeps an unsigned 0 from wrapping round.
    for (auto& [id, buff] : dic_AllSpecialBuffInfo) buff.AffectTime -= std::min(buff.AffectTime, 1u);
    if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->ShopEventTimeSetting(left);
    if (UI_StoreManager::instance) UI_StoreManager::instance->ShowShopEventTimeSetting(left);
    if (UI_CostumeShop::instance) UI_CostumeShop::instance->ShowShopEventTimeSetting(left);
    co_await Seconds(1);
  }
  // Must stay the last step: it leads to ReleaseSpecialEventBuff, which stops this very routine,
  // and may start it anew for the next buff.
  EndSpecialEventBuff(currentEventBuffInfo.buffID);
}

// Queues the item that renews the buff, if the player has chosen automatic use, the table names an
// item for it, and he still owns one.
void SupportManager::OnBuffEnded(std::int32_t buffID) {
  const auto options = GameOption::instance;
  if (!options || !options->isAutoBuffItem) return;
  const auto* row = TableManager::instance->tableDataBuffContinueDefine.GetData(buffID);
  if (!row) return;
  const std::int32_t material = row->materialID;
  if (!Owns(material)) return;
  // In this mode an item listed as false is not used again. An item that isn't listed passes,
  // which is why contains is tested besides IsContinuousBuff.
  if (options->servermode == e_Server_Mode::KW && continueUseConsume.contains(material) &&
      !IsContinuousBuff(material))
    return;
  // An item waits in the queue only once, however often its buff is reported as ended.
  if (std::ranges::count(continuousBuffItemTableIDs, material) > 0) return;
  continuousBuffItemTableIDs.push_back(material);
  // Stopped first, so that a single routine works through the queue.
  StopRoutine("ContinuousBuff");
  StartRoutine("ContinuousBuff");
}

bool SupportManager::IsContinuousBuff(std::int32_t id) const {
  const auto found = continueUseConsume.find(id);
  return found != continueUseConsume.end() && found->second;
}

Routine SupportManager::ContinuousBuff() {
  auto& waiting = continuousBuffItemTableIDs;
  while (!waiting.empty()) {
    co_await Seconds(0.5);
    // The queue is tested again after the wait, as front needs an entry. While a use is still
    // unanswered or the group check holds, the item keeps its place and is tried again half a
    // second later.
    if (waiting.empty() || IsAsked(WorldMap_CM_Protocol::CM_INVEN_COUNT_USE) ||
        UI_CharManagement::CheckGroupBuffID(waiting.front()))
      continue;
    UI_PopupEtcItemInfo::SendInvenCountUsePacket(waiting.front());
    // Removed as soon as the request is sent, without waiting for the answer. From then on
    // OnBuffEnded can queue the item again.
    waiting.erase(waiting.begin());
  }
}

void SupportManager::SetAdCoolTime(float cooltime) {
  // A wait that is still running is neither extended nor restarted.
  if (ad_curcooltime > 0) return;
  ad_maxcooltime = ad_curcooltime = cooltime;
  StartRoutine(UpdateAdCooltime());
}

Routine SupportManager::UpdateAdCooltime() {
  ad_curcooltime = ad_maxcooltime;
  while (ad_curcooltime >= 0.001f) {
    co_await Seconds(0);
    ad_curcooltime -= Time().delta;
  }
  // The loop ends below 0.001, which may leave a rest such as 0.0005 or a negative number. An
  // exact 0 is needed, or SetAdCoolTime would take a small rest for a running wait and refuse the
  // next one.
  ad_curcooltime = 0;
}
