#pragma once
#include <cstdint>

#include "player/items/shared_item.h"

// Equipment for the bag's button "Wear the best".

// Returns the items that together make the hero stronger, at most one for each part.
SharedItems FindBetterItems(std::int32_t heroClass, std::int32_t set);
// Returns true if items of other sets would still make the hero stronger. An item belongs to only one set.
bool HaveOtherSetsBetter(std::int32_t heroClass, std::int32_t set);
