/*
 * Narrows a view without copying, so the result lives only as long as the characters behind it.
 */
#pragma once
#include <string_view>

// Without the blanks at both ends.
constexpr std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n";
  const auto first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
