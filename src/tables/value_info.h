#pragma once
#include <cstdint>

// An id with one or two numbers.
struct VInfo {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  std::int32_t Value2 = 0;
};
