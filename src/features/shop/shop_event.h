#pragma once
#include <cstdint>

#include "features/shop/store_data.h"
#include "ui/widgets/price.h"

class Countdown;
struct TableDataWorldBuffSpecial;

// What a special buff of the server does in the shop while it runs.
enum class SpecialEventBuffType : std::int32_t { NONE, DISCOUNT, PURCHASELIMIT_INIT };

// None while no such buff runs. Change::Shop tells of the next.
const TableDataWorldBuffSpecial* RunningShopEvent();
// Counts its time down, and tells when it is over.
void CountDownShopEvent(Countdown& label);
void EndShopEvent(std::int32_t buff);
// What it does for those goods.
SpecialEventBuffType CheckShopEventType(const StoreData::StoreItem& goods);

// What is paid now, which a discount lowers.
Cost LoweredByEvent(Cost cost);
Cost AskedFor(const StoreData::StoreItem& goods, std::int64_t count = 1);
