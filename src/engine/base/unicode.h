#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// Texts are UTF-8 in memory; the wire and the rules about lengths count UTF-16 units.
// What is no valid text reads as U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
std::string ToUtf8(char32_t letter);
std::u32string ToUtf32(std::string_view text);
std::size_t Utf16Length(std::string_view text);
// As much of it as so many units hold, without half a sign at its end.
std::string Beginning(std::string_view text, std::size_t units);
// Both know the letters A to Z only.
std::string LowerCase(std::string_view text);
bool EqualIgnoringCase(std::string_view one, std::string_view other);
