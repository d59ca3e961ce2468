/*
 * Reads a date and time by matching the text against a fixed pattern, then checking the range of
 * each number.
 */
#include "engine/date_time.h"

#include <algorithm>

std::optional<DateTime> ParseDateTime(std::string_view text) {
  constexpr std::string_view form = "0000-00-00 00:00:00";
  // A '0' in the form stands for any digit. The comparison covers the length too, so the positions
  // read below exist.
  const auto fits = [](char c, char wanted) { return wanted == '0' ? c >= '0' && c <= '9' : c == wanted; };
  if (!std::ranges::equal(text, form, fits)) return std::nullopt;

  const auto number = [text](std::size_t start, std::size_t digits) {
    int value = 0;
    for (const char c : text.substr(start, digits)) value = value * 10 + (c - '0');
    return value;
  };
  const auto hour = number(11, 2), minute = number(14, 2), second = number(17, 2);
  const std::chrono::year_month_day day(std::chrono::year(number(0, 4)),
                                        std::chrono::month(static_cast<unsigned>(number(5, 2))),
                                        std::chrono::day(static_cast<unsigned>(number(8, 2))));
  // The calendar check knows leap years: 2023-02-29 is refused, 2024-02-29 is not.
  if (!day.ok() || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  return std::chrono::local_days(day) + std::chrono::hours(hour) + std::chrono::minutes(minute) +
         std::chrono::seconds(second);
}
