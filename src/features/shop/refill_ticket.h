#pragma once
#include <cstdint>

#include "engine/base/date.h"

// Free purchases of a product, which come back a day after the last one.
struct RefillTicket {
  std::int32_t ID = 0;
  std::int32_t Value = 0; // how many are left
  DateTime LastUseUtcTime{};
};
