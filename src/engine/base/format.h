#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/date.h"
#include "engine/base/enum_names.h"

// A value for a pattern: an integer, a floating-point number, a bool, a string, a date, or an enumeration by
// name.
class FormatValue {
 public:
  template <std::integral Number>
  FormatValue(Number number) : value(Widen(number)) {}
  template <std::floating_point Number>
  FormatValue(Number number) : value(number) {}
  FormatValue(bool flag) : value(std::string_view(flag ? "True" : "False")) {}
  FormatValue(const char* text) : value(std::string_view(text)) {}
  FormatValue(std::string_view text) : value(text) {}
  FormatValue(const std::string& text) : value(std::string_view(text)) {}
  FormatValue(DateTime date) : value(date) {}
  template <NamedEnum E>
  FormatValue(E named) : value(NameOf(named)) {}

  // An empty pattern returns the plain text. Examples for numbers are "#,##0.##", "00:00", "F2", "N2" and
  // "D2", for dates "yyyy-MM-dd". Texts have no patterns.
  std::string Text(std::string_view pattern) const;

 private:
  template <std::integral Number>
  static auto Widen(Number number) {
    return static_cast<std::conditional_t<std::is_signed_v<Number>, std::int64_t, std::uint64_t>>(number);
  }

  std::variant<std::int64_t, std::uint64_t, float, double, std::string_view, std::string, DateTime> value;
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);

// Fills the places of a pattern that is only known at run time: "{0} / {1:#,##0}". "{{" means "{". A place
// that has no value or isn't closed is copied unchanged.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
  return FormatAll(pattern, {FormatValue(values)...});
}

// Formats a number or date with a pattern without places: "#,##0".
inline std::string ToText(const FormatValue& value, std::string_view pattern) {
  return value.Text(pattern);
}
