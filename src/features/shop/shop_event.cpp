/*
 * Keeps the end times of the special buffs that the server announces and works out how the shown
 * one changes prices and purchase limits. Packets fill or empty the account's map and notify with
 * Change::Shop. Readers go through Running(), which drops buffs that are over before it picks one,
 * so that the effect, the price and the countdown refer to the same buff.
 */
#include "features/shop/shop_event.h"

#include "engine/base/frame_clock.h"
#include "net/packet_handlers.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "protocol/hero/buffs.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/countdown.h"

using enum SpecialEventBuffType;

namespace {

// The active special buffs. Only one is shown at a time, until it ends.
struct SpecialBuffs {
  std::map<std::int32_t, double> ends; // by TimeWithSleep(), since the server's clock may still be unknown
  std::int32_t shown = 0;
};

// Changes the account's record although it returns a const reference. A shown buff stays until it
// is over or erased; then the lowest id that has a table row follows, or 0 if there is none.
const SpecialBuffs& Running() {
  auto& buffs = ThisAccount().Of<SpecialBuffs>();
  std::erase_if(buffs.ends, [](const auto& buff) { return buff.second <= TimeWithSleep(); });
  if (buffs.ends.contains(buffs.shown)) return buffs;
  const auto& rows = TableManager::instance->tableDataWorldBuffSpecial;
  const auto next =
      std::ranges::find_if(buffs.ends, [&rows](const auto& buff) { return rows.GetData(buff.first); });
  buffs.shown = next == buffs.ends.end() ? 0 : next->first;
  return buffs;
}

void Begin(const CSPACKET_SPECIALBUFFINFO& buff) {
  // A buff that is announced again overwrites its old end, so its time starts anew.
  ThisAccount().Of<SpecialBuffs>().ends[buff.buffID] = TimeWithSleep() + buff.AffectTime;
  NotifyChanged(Change::Shop);
}

// Returns true for a mount's horn. Its goods are sold out for good, because a hero needs no second one.
bool CallsMount(const StoreData::StoreItem& goods) {
  // Goods without a product have the id 0, which must not match a mount whose unlockItemID is 0.
  return goods.product_id != 0 &&
         std::ranges::any_of(TableManager::instance->tableDataVehicleInfo.GetDatas(),
                             [&goods](const auto* mount) { return mount->unlockItemID == goods.product_id; });
}

const PacketFamily specialBuffs(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  handlers.On<Receive_Hero_SpecialBuff_Infos>({SM_HERO_SPECIALBUFF_INFOS}, [](const auto& all) {
    // The list replaces all known buffs. The notification here is needed for an empty list, for
    // which Begin never runs.
    ThisAccount().Of<SpecialBuffs>().ends.clear();
    NotifyChanged(Change::Shop);
    std::ranges::for_each(all.listBuffs | std::views::take(all.count), Begin);
  });
  handlers.On<Receive_Hero_SpecialBuff_Add>({SM_HERO_SPECIALBUFF_ADD},
                                            [](const auto& buff) { Begin(buff.info); });
  handlers.On<Receive_Hero_SpecialBuff_Delete>({SM_HERO_SPECIALBUFF_DEL},
                                               [](const auto& buff) { EndShopEvent(buff.buffId); });
});

} // namespace

const TableDataWorldBuffSpecial* RunningShopEvent() {
  return TableManager::instance->tableDataWorldBuffSpecial.GetData(Running().shown);
}

void CountDownShopEvent(Countdown& label) {
  const SpecialBuffs& buffs = Running();
  if (buffs.shown == 0) return;
  // `at` can't fail, because Running() has just made sure that a shown id other than 0 is in the
  // map.
  label.RunTo(ServerTimeIn(buffs.ends.at(buffs.shown) - TimeWithSleep()),
              [] { NotifyChanged(Change::Shop); });
}

void EndShopEvent(std::int32_t buff) {
  ThisAccount().Of<SpecialBuffs>().ends.erase(buff);
  NotifyChanged(Change::Shop);
}

SpecialEventBuffType CheckShopEventType(const StoreData::StoreItem& goods) {
  const auto* event = RunningShopEvent();
  const SpecialEventBuffType type = event ? SpecialEventBuffType{event->buffType} : NONE;
  if (type == DISCOUNT && WealthType{goods.PaidWith()} == WealthType::Crystal) return DISCOUNT;
  const bool isSoldAgain = type == PURCHASELIMIT_INIT && goods.IsSoldOut() && !CallsMount(goods);
  return isSoldAgain ? PURCHASELIMIT_INIT : NONE;
}

Cost LoweredByEvent(Cost cost) {
  const auto* event = RunningShopEvent();
  const bool isLowered = event && SpecialEventBuffType{event->buffType} == DISCOUNT &&
                         WealthType{cost.id} == WealthType::Crystal;
  const auto* discount =
      isLowered ? TableManager::instance->tableDataWorldBuffEvent.GetDataTwoKey(event->reference_id)
                : nullptr;
  // buffValue counts in ten-thousandths: with 2'000, a cost of 500 falls by 500 * 2'000 / 10'000 =
  // 100 to 400. Without a row the cost stays as it is.
  if (discount) cost.amount -= cost.amount * discount->buffValue / 10'000;
  return cost;
}

Cost AskedFor(const StoreData::StoreItem& goods, std::int64_t count) {
  return LoweredByEvent({goods.PaidWith(), goods.GetCostValue() * count});
}
