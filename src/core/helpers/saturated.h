#pragma once
#include <cstdint>
#include <limits>

// For amounts that come from outside: the sum stops at the ends of its range.
constexpr std::int64_t SaturatedSum(std::int64_t left, std::int64_t right) {
  using Limits = std::numeric_limits<std::int64_t>;
  if (right > 0 && left > Limits::max() - right) return Limits::max();
  if (right < 0 && left < Limits::min() - right) return Limits::min();
  return left + right;
}
