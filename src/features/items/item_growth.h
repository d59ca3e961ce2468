#pragma once
#include <cstdint>

namespace CommonClass {
struct ItemInfo;
}

// The experience that a piece of equipment gives to another one.
std::int64_t ExpAsMaterial(const CommonClass::ItemInfo& item);
// What it still needs to reach its highest level.
std::int64_t ExpToLastLevel(const CommonClass::ItemInfo& item);
