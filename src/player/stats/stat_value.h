#pragma once
#include <cstdint>
#include <string>

// Tables and server give rates in ten-thousandths.
inline constexpr float tenThousandth = 0.0001f;

// A stat with its value, in the units of the tables.
struct StatV {
  std::int32_t ID = 0;
  float Value = 0;
};
