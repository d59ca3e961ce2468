#pragma once
#include <cstdint>

namespace CommonClass {
struct ItemInfo;
}

// Returns the experience that this item gives when it is used as material for another one.
std::int64_t ExpAsMaterial(const CommonClass::ItemInfo& item);
// Returns the experience that the item still needs for its highest level.
std::int64_t ExpToLastLevel(const CommonClass::ItemInfo& item);
