#pragma once
#include <algorithm>

namespace CommonMethod {

// Returns true if both lists have the same length, and all elements of b are in a.
template <class List>
bool EqualsList(const List& a, const List& b) {
  return a.size() == b.size() &&
         std::ranges::all_of(b, [&a](const auto& x) { return std::ranges::count(a, x) > 0; });
}
// Returns true if the lists have an element in common.
template <class List>
bool EqualElement(const List& a, const List& b) {
  return std::ranges::find_first_of(a, b) != std::ranges::end(a);
}

} // namespace CommonMethod
