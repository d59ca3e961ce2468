#pragma once
#include <cstdint>

#include "engine/base/date.h"

// Free uses of a product, which are refilled once a day.
struct RefillTicket {
  std::int32_t ID = 0;
  std::int32_t Value = 0; // number of uses
  DateTime LastUseUtcTime;
};
