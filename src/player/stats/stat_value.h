#pragma once
#include <cstdint>
#include <string>

// A stat with its value, in the units of the tables.
struct StatV {
  std::int32_t ID = 0;
  float Value = 0;
};
