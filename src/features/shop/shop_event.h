#pragma once
#include <cstdint>

#include "features/shop/store_data.h"
#include "ui/widgets/price.h"

class Countdown;
struct TableDataWorldBuffSpecial;

// Effect that a special buff of the server has on the shop while it is active.
enum class SpecialEventBuffType : std::int32_t { NONE, DISCOUNT, PURCHASELIMIT_INIT };

// Returns the active buff, or null. Change::Shop notifies of a new one.
const TableDataWorldBuffSpecial* RunningShopEvent();
// Shows the buff's remaining time, and ends the event when it is over.
void CountDownShopEvent(Countdown& label);
void EndShopEvent(std::int32_t buff);
// Returns the buff's effect on the goods.
SpecialEventBuffType CheckShopEventType(const StoreData::StoreItem& goods);

// Returns true for sold out goods that the event sells once more.
inline bool IsSoldAgain(const StoreData::StoreItem& goods) {
  return CheckShopEventType(goods) == SpecialEventBuffType::PURCHASELIMIT_INIT;
}

// Both functions return the present price, with the buff's discount.
Cost LoweredByEvent(Cost cost);
Cost AskedFor(const StoreData::StoreItem& goods, std::int64_t count = 1);
