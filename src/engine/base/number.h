#pragma once
#include <cmath>
#include <concepts>
#include <limits>
#include <utility>

// Converts a number to another type. Floating-point numbers are rounded half to even, and values outside of
// the range are clamped.
template <class To, class From>
To Convert(From value) {
  if constexpr (std::integral<To> && std::floating_point<From>) {
    if (std::isnan(value)) return 0;
    const From rounded = std::nearbyint(value);
    if (rounded <= static_cast<From>(std::numeric_limits<To>::min())) return std::numeric_limits<To>::min();
    if (rounded >= static_cast<From>(std::numeric_limits<To>::max())) return std::numeric_limits<To>::max();
    return static_cast<To>(rounded);
  } else if constexpr (std::integral<To> && std::integral<From> && !std::same_as<To, bool> &&
                       !std::same_as<From, bool>) {
    if (std::in_range<To>(value)) return static_cast<To>(value);
    return value < From{} ? std::numeric_limits<To>::min() : std::numeric_limits<To>::max();
  } else {
    return static_cast<To>(value);
  }
}

// Truncates a floating-point number to an integer. Clamps it to the type's range.
template <std::integral To, std::floating_point From>
To Truncate(From value) {
  return Convert<To>(std::trunc(value));
}
