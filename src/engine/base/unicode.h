#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// Texts are UTF-8 in memory. Messages and limits of length use UTF-16 units. Invalid
// characters become U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
std::string ToUtf8(char32_t letter);
std::u32string ToUtf32(std::string_view text);
std::size_t Utf16Length(std::string_view text);
// Returns the start of the text, at most `units` UTF-16 units long. Doesn't cut a character in half.
std::string Beginning(std::string_view text, std::size_t units);
// LowerCase and EqualIgnoringCase only know the letters A to Z.
std::string LowerCase(std::string_view text);
bool EqualIgnoringCase(std::string_view one, std::string_view other);
