#pragma once
#include <cstdint>
#include <string>

#include "features/shop/store_data.h"
#include "ui/widgets/price.h"

struct TableDataWorldBuffSpecial;

// What a special buff of the server does in the shop while it runs.
enum class SpecialEventBuffType : std::int32_t { NONE, DISCOUNT, PURCHASELIMIT_INIT };

// None while no such buff runs.
const TableDataWorldBuffSpecial* RunningShopEvent();
// What it does for those goods.
SpecialEventBuffType CheckShopEventType(const StoreData::StoreItem& goods);

// What is paid now, which a discount lowers.
Cost LoweredByEvent(Cost cost);
Cost AskedFor(const StoreData::StoreItem& goods, std::int64_t count = 1);

// "1 day 02 h 03 m 04 s", for the time that the buff still runs.
std::string EventTimeText(int seconds);
