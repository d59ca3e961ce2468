#pragma once
#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

// None unless all of the text is a finite number of that type.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  T number{};
  const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
  if (read.ec != std::errc() || read.ptr != text.data() + text.size() || !std::isfinite(number))
    return std::nullopt;
  return number;
}
