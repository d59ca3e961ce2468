#pragma once
#include <cstdint>

// A number that the player types. The first digit replaces a number that he hasn't typed.
struct TypedNumber {
  std::int64_t value = 0;
  bool isTyped = false;

  // Returns the number after the next digit. A number above `most` becomes `most`.
  TypedNumber With(int digit, std::int64_t most) const {
    const std::int64_t before = isTyped ? value : 0;
    // Check before the multiplication, or it could overflow.
    const bool fits = before < most / 10 || (before == most / 10 && digit <= most % 10);
    return {fits ? before * 10 + digit : most, true};
  }
  TypedNumber WithoutLastDigit() const { return {value / 10, true}; }
};
