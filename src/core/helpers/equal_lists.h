#pragma once
#include <algorithm>

namespace CommonMethod {

// Whether as many things are in both, and all of b in a.
template <class List>
bool EqualsList(const List& a, const List& b) {
  return a.size() == b.size() &&
         std::ranges::all_of(b, [&a](const auto& x) { return std::ranges::count(a, x) > 0; });
}
// Whether something is in both.
template <class List>
bool EqualElement(const List& a, const List& b) {
  return std::ranges::find_first_of(a, b) != std::ranges::end(a);
}

} // namespace CommonMethod
