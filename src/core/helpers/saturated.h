#pragma once
#include <cstdint>
#include <limits>

// Adds amounts that come from outside. Instead of overflowing, the sum stops at the limit of its type.
constexpr std::int64_t SaturatedSum(std::int64_t left, std::int64_t right) {
  using Limits = std::numeric_limits<std::int64_t>;
  if (right > 0 && left > Limits::max() - right) return Limits::max();
  if (right < 0 && left < Limits::min() - right) return Limits::min();
  return left + right;
}
