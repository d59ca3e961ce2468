/*
 * Converts between UTF-8, UTF-16 and UTF-32, and measures or cuts texts in UTF-16 units. TakeUtf8
 * decodes one character and AppendUtf8 encodes one; the conversions loop over them. Broken UTF-8
 * gives U+FFFD instead of an error, and each step takes at least one byte, so the loops end.
 */
#include "engine/base/unicode.h"

#include <cstdint>

namespace {

constexpr char32_t replacement = 0xFFFD;

// Removes one character from the start of the text, and returns its code.
char32_t TakeUtf8(std::string_view& text) {
  // The text must not be empty: callers check that first.
  const auto lead = static_cast<std::uint8_t>(text.front());
  text.remove_prefix(1);
  if (lead < 0x80) return lead;
  // C0 and C1 could only start overlong forms, and F5 and above only codes beyond U+10FFFF, so
  // they count as invalid.
  const int more = lead >= 0xF0 && lead < 0xF5   ? 3
                   : lead >= 0xE0 && lead < 0xF0 ? 2
                   : lead >= 0xC2 && lead < 0xE0 ? 1
                                                 : 0;
  if (more == 0) return replacement;
  // Keeps the payload bits of the first byte. For C3 A9 the mask is 1F, which leaves 3; with 29
  // from the second byte the code is E9.
  char32_t code = lead & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    // The byte that doesn't fit stays in the text, as it may start the next character.
    if (text.empty() || (static_cast<std::uint8_t>(text.front()) & 0xC0) != 0x80) return replacement;
    code = (code << 6) | (static_cast<std::uint8_t>(text.front()) & 0x3F);
    text.remove_prefix(1);
  }
  const bool overlong = (more == 2 && code < 0x800) || (more == 3 && code < 0x10000);
  return overlong || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000) ? replacement : code;
}

void AppendUtf8(std::string& text, char32_t code) {
  if (code < 0x80) {
    text += static_cast<char>(code);
  } else if (code < 0x800) {
    text += static_cast<char>(0xC0 | (code >> 6));
    text += static_cast<char>(0x80 | (code & 0x3F));
  } else if (code < 0x10000) {
    text += static_cast<char>(0xE0 | (code >> 12));
    text += static_cast<char>(0x80 | ((code >> 6) & 0x3F));
    text += static_cast<char>(0x80 | (code & 0x3F));
  } else {
    text += static_cast<char>(0xF0 | (code >> 18));
    text += static_cast<char>(0x80 | ((code >> 12) & 0x3F));
    text += static_cast<char>(0x80 | ((code >> 6) & 0x3F));
    text += static_cast<char>(0x80 | (code & 0x3F));
  }
}

} // namespace

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  while (!text.empty()) {
    const char32_t code = TakeUtf8(text);
    if (code < 0x10000) {
      units += static_cast<char16_t>(code);
    } else {
      // U+1F600 leaves F600 after the subtraction: its upper bits, 3D, give D83D, and its lower
      // ten, 200, give DE00.
      units += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
      units += static_cast<char16_t>(0xDC00 + ((code - 0x10000) & 0x3FF));
    }
  }
  return units;
}

std::string ToUtf8(std::u16string_view units) {
  std::string text;
  text.reserve(units.size());
  for (std::size_t i = 0; i < units.size(); ++i) {
    const char32_t unit = units[i];
    if (unit < 0xD800 || unit >= 0xE000) {
      AppendUtf8(text, unit);
    } else if (unit < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000) {
      AppendUtf8(text, 0x10000 + ((unit - 0xD800) << 10) + (units[++i] - 0xDC00));
    } else {
      // Half of a pair without its partner.
      AppendUtf8(text, replacement);
    }
  }
  return text;
}

std::string ToUtf8(char32_t letter) {
  std::string text;
  AppendUtf8(text, letter);
  return text;
}

std::u32string ToUtf32(std::string_view text) {
  std::u32string codes;
  while (!text.empty()) codes += TakeUtf8(text);
  return codes;
}

std::size_t Utf16Length(std::string_view text) {
  std::size_t length = 0;
  while (!text.empty()) length += TakeUtf8(text) < 0x10000 ? 1 : 2;
  return length;
}

std::string Beginning(std::string_view text, std::size_t length) {
  std::u16string units = ToUtf16(text);
  // A text that fits is returned as it is, even with invalid bytes.
  if (units.size() <= length) return std::string(text);
  units.resize(length);
  // The cut may leave the first half of a pair at the end, which would turn into U+FFFD.
  if (!units.empty() && units.back() >= 0xD800 && units.back() < 0xDC00) units.pop_back();
  return ToUtf8(units);
}

namespace {

char LowerLetter(char c) {
  // Bytes of longer UTF-8 characters lie outside of A to Z, so they stay intact.
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

} // namespace

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  std::ranges::transform(lower, lower.begin(), LowerLetter);
  return lower;
}

bool EqualIgnoringCase(std::string_view one, std::string_view other) {
  return std::ranges::equal(one, other, {}, LowerLetter, LowerLetter);
}
