/*
 * Searches on after each inserted text, so turning "a" into "aa" comes to an end.
 */
#pragma once
#include <string>
#include <string_view>

// Replaces all occurrences.
inline std::string Replaced(std::string text, std::string_view from, std::string_view to) {
  for (auto at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
    text.replace(at, from.size(), to);
  return text;
}
