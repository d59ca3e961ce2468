#pragma once
#include <cstdint>

#include "engine/base/date.h"

// Free uses of goods, which come back once a day.
struct RefillTicket {
  std::int32_t ID = 0;
  std::int32_t Value = 0; // uses made
  DateTime LastUseUtcTime;
};
