#include "features/shop/shop_event.h"

#include "player/account/wealth_type.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"

using enum SpecialEventBuffType;

const TableDataWorldBuffSpecial* RunningShopEvent() {
  const auto hub = SupportManager::instance;
  return hub ? TableManager::instance->tableDataWorldBuffSpecial.GetData(hub->currentEventBuffInfo.buffID)
             : nullptr;
}

SpecialEventBuffType CheckShopEventType(const StoreData::StoreItem& goods) {
  const auto* event = RunningShopEvent();
  const SpecialEventBuffType type = event ? SpecialEventBuffType{event->buffType} : NONE;
  if (type == DISCOUNT && WealthType{goods.PaidWith()} == WealthType::Crystal) return DISCOUNT;
  return type == PURCHASELIMIT_INIT && goods.IsSoldOut() ? PURCHASELIMIT_INIT : NONE;
}

Cost LoweredByEvent(Cost cost) {
  const auto* event = RunningShopEvent();
  const bool isLowered = event && SpecialEventBuffType{event->buffType} == DISCOUNT &&
                         WealthType{cost.id} == WealthType::Crystal;
  const auto* discount =
      isLowered ? TableManager::instance->tableDataWorldBuffEvent.GetDataTwoKey(event->reference_id)
                : nullptr;
  if (discount) cost.amount -= cost.amount * discount->buffValue / 10'000;
  return cost;
}

Cost AskedFor(const StoreData::StoreItem& goods, std::int64_t count) {
  return LoweredByEvent({goods.PaidWith(), goods.GetCostValue() * count});
}

std::string EventTimeText(int seconds) {
  const auto part = [](std::string_view key, int number, int digits) {
    return Text(key, fmt::format("{:0{}}", number, digits));
  };
  return fmt::format("{} {} {} {}", part("IDS_Time_Day", seconds / 86400, 1),
                     part("IDS_Time_Hour", seconds / 3600 % 24, 2),
                     part("IDS_Time_Minute", seconds / 60 % 60, 2), part("IDS_Time_Second", seconds % 60, 2));
}
