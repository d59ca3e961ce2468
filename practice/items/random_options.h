#pragma once
#include "practice/player/tables.h"
#include "protocol/items/item_records.h"
#include "tables/rows/enchant_tables.h"

namespace practice {

extern const Table<TableDataRandomOption> randomOptionTable;

// Returns a random option with one of its five values, since one edition allows no others.
CSPACKET_RANDOMOPTION RollOption();

} // namespace practice
