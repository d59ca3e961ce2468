#pragma once
#include <cstdint>

#include "player/items/shared_item.h"

// How far an item would grow.
struct ItemGrowth {
  std::int32_t levels = 0;
  float share = 0; // progress to the next level, from 0 to 1
};
// Returns the item's growth if it is fed with these materials.
ItemGrowth GrowthBy(const SharedItems& materials, const CommonClass::ItemInfo& item);

// Returns the experience that this item gives when it is used as material for another one.
std::int64_t ExpAsMaterial(const CommonClass::ItemInfo& item);
// Returns the experience that the item still needs for its highest level.
std::int64_t ExpToLastLevel(const CommonClass::ItemInfo& item);
