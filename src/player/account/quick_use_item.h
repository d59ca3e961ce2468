#pragma once
#include <cstdint>

// Item in one of a hero's potion slots.
struct QuickUseItemInfo {
  std::int32_t ItemID = 0;
  std::int32_t Type = 0; // a ProductType
  std::int16_t QUseType = 0; // the slot
};
