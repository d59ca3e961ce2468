#pragma once
#include <string_view>
#include <vector>

// Returns the text without white space at both ends.
constexpr std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const auto first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// Returns the part after the last "/", or the whole path if it has none.
constexpr std::string_view LastName(std::string_view path) {
  return path.substr(path.rfind('/') + 1);
}

// Keeps empty parts.
inline std::vector<std::string_view> SplitAt(std::string_view text, char mark) {
  std::vector<std::string_view> parts;
  for (auto at = text.find(mark); at != text.npos; at = text.find(mark)) {
    parts.push_back(text.substr(0, at));
    text.remove_prefix(at + 1);
  }
  parts.push_back(text);
  return parts;
}
