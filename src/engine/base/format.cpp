/*
 * Formats values by patterns. FormatAll finds the places in a text and passes what follows the
 * colon to FormatValue::Text, which picks the formatter for the stored type. NumberText turns
 * short forms such as "N2" into patterns of '0' and '#'. Numbers become a Decimal, which ByPlaces
 * rounds first and then writes as a whole part and a fraction. Working on decimal digits avoids
 * new binary rounding errors.
 */
#include "engine/base/format.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <limits>
#include <optional>

namespace {

// A number as decimal digits: 0.digits × 10^point. Zero has no digits.
struct Decimal {
  // For example, 12.5 has the digits "125" and point 2, and 0.05 has the digits "5" and point -1.
  bool negative = false;
  std::string digits;
  int point = 0;
};

// Zeros at the end don't change the value, but each one removed from the front lowers the point:
// "0125" with point 3 becomes "125" with point 2. Round relies on there being no zeros at the end.
void DropZeros(Decimal& number) {
  number.digits.erase(number.digits.find_last_not_of('0') + 1);
  const std::size_t leading = std::min(number.digits.find_first_not_of('0'), number.digits.size());
  number.digits.erase(0, leading);
  number.point = number.digits.empty() ? 0 : number.point - static_cast<int>(leading);
}

template <std::integral Number>
Decimal ToDecimal(Number value) {
  // The sign is cut from the text instead of negating the value, because the lowest integer has no
  // positive counterpart.
  Decimal number{value < 0, fmt::to_string(value), 0};
  if (number.negative) number.digits.erase(0, 1);
  number.point = static_cast<int>(number.digits.size());
  DropZeros(number);
  return number;
}

// Returns the shortest digits for the value, but not more than its type can store exactly. So 0.1 + 0.2
// becomes 0.3, and 0.3 stays 0.3 after calculations with floats.
template <std::floating_point Number>
Decimal ToDecimal(Number value) {
  constexpr bool isFloat = std::same_as<Number, float>;
  constexpr int most = isFloat ? 7 : std::numeric_limits<double>::digits10;
  // Large floats are integers, so keep all their digits.
  if (isFloat && std::abs(value) >= 1e7f) return ToDecimal(static_cast<double>(value));
  std::array<char, 40> letters;
  const auto write = [&](auto... precision) {
    const auto end = std::to_chars(letters.begin(), letters.end(), std::abs(value),
                                   std::chars_format::scientific, precision...);
    return std::string_view(letters.data(), end.ptr);
  };
  std::string_view text = write();
  // With several digits, 'e' stands after the digits and the point, so an index above `most` + 1
  // means too many digits. 0.1 + 0.2 gives 17 digits in a double, so it is written again with 15,
  // and DropZeros leaves "3".
  if (text.find('e') > most + 1) text = write(most - 1);
  const std::size_t exponent = text.find('e');
  // Scientific notation has one digit before the point and Decimal has none, hence the + 1:
  // 1.25e+01 becomes "125" with point 2.
  Decimal number{value < 0, std::string(text.substr(0, exponent)),
                 std::stoi(std::string(text.substr(exponent + 1))) + 1};
  std::erase(number.digits, '.');
  DropZeros(number);
  return number;
}

// Rounds half to even.
void Round(Decimal& number, int decimals) {
  // The number of digits that stay. 12.345 with 2 decimals keeps 2 + 2 = 4 digits and drops "5".
  // The last kept digit, 4, is even, so the result is 12.34.
  const int kept = number.point + decimals;
  if (kept >= static_cast<int>(number.digits.size())) return;
  // The value is less than a tenth of the last place, so it becomes zero: 0.004 with 1 decimal
  // gives 0 - 2 + 1 = -1.
  if (kept < 0) {
    number = {};
    return;
  }
  const std::string dropped = number.digits.substr(kept);
  number.digits.resize(kept);
  const bool odd = kept > 0 && (number.digits.back() - '0') % 2 != 0;
  // Comparing as text works because the digits don't end in zeros: exactly half is "5", and
  // anything above it, such as "51", sorts after it.
  if (dropped > "5" || (dropped == "5" && odd)) {
    // The added zero takes the carry and stops the loop below: 9.99 with 1 decimal goes from "99"
    // to "099" to "100", which is 10. It also provides a digit to raise if none was kept, as for
    // 0.7 without decimals.
    number.digits.insert(0, 1, '0');
    ++number.point;
    std::size_t last = number.digits.size() - 1;
    while (number.digits[last] == '9') number.digits[last--] = '0';
    ++number.digits[last];
  }
  DropZeros(number);
}

// Places on either side of the stored digits count as zeros, which supplies both the padding and
// the zeros that DropZeros removed.
char DigitAt(const Decimal& number, int place) {
  return place >= 0 && place < static_cast<int>(number.digits.size()) ? number.digits[place] : '0';
}

bool IsPlace(char letter) {
  return letter == '0' || letter == '#';
}

// Writes the digits before the point, according to that part of the pattern: "#,##0". Other characters of the
// pattern are copied, even between digits: "00:00".
std::string WholePart(const Decimal& number, std::string_view pattern) {
  const auto places = static_cast<int>(std::ranges::count_if(pattern, IsPlace));
  const auto firstZero = std::min(pattern.find('0'), pattern.size());
  // The least number of digits to write. Each place from the first '0' on counts, even a '#':
  // "#,##0" needs 1 and "00:00" needs 4.
  const auto least = static_cast<int>(std::ranges::count_if(pattern.substr(firstZero), IsPlace));
  const bool grouped = pattern.find(',') != pattern.npos;
  int left =
      std::max({number.point, places, 0}); // digits that still have to be written, including leading zeros
  int placesLeft = places;
  std::string text;
  for (const char letter : pattern) {
    if (letter == ',') continue;
    if (!IsPlace(letter)) {
      text += letter;
      continue;
    }
    --placesLeft;
    // The first place also writes the digits for which the pattern has no place. For 1234567 and
    // "#,##0", it writes "1,234," and the other three places write "567".
    for (; left > placesLeft; --left) {
      // Skips places in front of the number that the pattern doesn't require. Their commas are
      // skipped too, so 5 becomes "5".
      if (left > std::max(number.point, least)) continue;
      text += DigitAt(number, number.point - left);
      if (grouped && left % 3 == 1 && left > 1) text += ',';
    }
  }
  return text;
}

std::string FractionPart(const Decimal& number, std::string_view pattern) {
  // Without a '0', `find_last_of` returns `npos`, and adding 1 wraps it to 0.
  const auto least = static_cast<int>(pattern.find_last_of('0') + 1);
  // Negative if the number ends before its point: 1200 has 2 digits and point 4. The caller has
  // rounded already, so this is at most the length of the pattern.
  const int held = static_cast<int>(number.digits.size()) - number.point;
  std::string text;
  for (int i = 0; i < std::max(least, held); ++i) text += DigitAt(number, number.point + i);
  // The point is written only with digits after it, so 3 with "0.##" gives "3".
  return text.empty() ? text : "." + text;
}

std::string ByPlaces(Decimal number, std::string_view pattern) {
  const std::size_t firstPlace = pattern.find_first_of("0#");
  if (firstPlace == pattern.npos) return std::string(pattern);
  // The text after the last place is copied as it is. A percent sign doesn't scale the number: 5
  // with "0%" gives "5%".
  const std::size_t afterPlaces = pattern.find_last_of("0#.") + 1;
  const std::string_view places = pattern.substr(0, afterPlaces);
  const std::size_t point = std::min(places.find('.', firstPlace), places.size());
  const std::string_view fraction = places.substr(std::min(point + 1, places.size()));
  // Round before writing either part, because a carry can reach the whole part: 9.99 with "0.0"
  // gives "10.0".
  Round(number, static_cast<int>(fraction.size()));
  // A number that was rounded to zero has no digits and loses its sign: -0.4 with "0" gives "0".
  std::string text = number.negative && !number.digits.empty() ? "-" : "";
  text += WholePart(number, places.substr(0, point));
  text += FractionPart(number, fraction);
  return text += pattern.substr(afterPlaces);
}

// Returns the number after the letter in a pattern such as "F2" or "d3", or `nullopt` for other patterns.
std::optional<int> CountAfter(char letter, std::string_view pattern) {
  // Clearing this bit turns a lower-case ASCII letter into its capital.
  if (pattern.empty() || (pattern.front() & ~0x20) != letter) return std::nullopt;
  int count = 0;
  const auto [end, error] = std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), count);
  // The number must fill the rest of the pattern, so "F" and "F2x" are treated as ordinary
  // patterns.
  if (error != std::errc{} || end != pattern.data() + pattern.size() || count < 0 || count > 99)
    return std::nullopt;
  return count;
}

template <class Number>
std::string NumberText(Number value, std::string_view pattern) {
  if constexpr (std::floating_point<Number>) {
    // Infinity and NaN have no digits for ToDecimal to read.
    if (!std::isfinite(value)) return fmt::to_string(value);
    if (pattern.empty()) pattern = "0.####################";
  }
  if (pattern.empty()) return fmt::to_string(value);
  // "N2" becomes "#,##0.00". "F0" becomes "0.", which writes no point because the fraction is
  // empty.
  for (const auto& [letter, whole] : {std::pair('F', "0"), std::pair('N', "#,##0")}) {
    if (const auto decimals = CountAfter(letter, pattern))
      return ByPlaces(ToDecimal(value), std::string(whole) + '.' + std::string(*decimals, '0'));
  }
  // "D3" becomes "000", so 7 gives "007". At least one zero is needed, because an empty pattern
  // has no place for the number.
  if (const auto digits = CountAfter('D', pattern))
    return ByPlaces(ToDecimal(value), std::string(std::max(*digits, 1), '0'));
  return ByPlaces(ToDecimal(value), pattern);
}

struct TextOf {
  std::string_view pattern;

  template <class Number>
  std::string operator()(Number number) const {
    return NumberText(number, pattern);
  }
  std::string operator()(std::string_view text) const { return std::string(text); }
  std::string operator()(const std::string& text) const { return text; }
  std::string operator()(DateTime date) const {
    return FormatDate(date, pattern.empty() ? "yyyy-MM-dd HH:mm:ss" : pattern);
  }
};

} // namespace

std::string FormatValue::Text(std::string_view pattern) const {
  return std::visit(TextOf{pattern}, value);
}

// Each pass removes at least one character, so the loop ends for any pattern. For "{0:00}", the
// index is 0 and the value gets the pattern "00".
std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values) {
  std::string text;
  while (!pattern.empty()) {
    const std::size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
    text += pattern.substr(0, brace);
    pattern.remove_prefix(brace);
    if (pattern.empty()) break;
    std::size_t index = 0;
    const std::size_t close = pattern.front() == '{' ? pattern.find('}') : pattern.npos;
    const std::string_view place = close == pattern.npos ? std::string_view{} : pattern.substr(1, close - 1);
    const auto [end, error] = std::from_chars(place.data(), place.data() + place.size(), index);
    const std::string_view rest = place.substr(end - place.data());
    if (!place.empty() && error == std::errc{} && index < values.size() && (rest.empty() || rest[0] == ':')) {
      text += values.begin()[index].Text(rest.empty() ? rest : rest.substr(1));
      pattern.remove_prefix(close + 1);
    } else {
      // Copies one brace and continues behind it. So "{{0}}" becomes "{0}", and the rest of a
      // place without a value follows as plain text.
      text += pattern.front();
      pattern.remove_prefix(pattern.starts_with("{{") || pattern.starts_with("}}") ? 2 : 1);
    }
  }
  return text;
}
