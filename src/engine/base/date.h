#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <string_view>

// A date with its time of day, as a calendar and a clock on the wall show them: it knows no time zone.
// One that was never set is the first of January of the year 1.
struct DateTime : std::chrono::local_time<std::chrono::milliseconds> {
  constexpr DateTime() : DateTime(std::chrono::local_days(std::chrono::year(1) / 1 / 1)) {}
  template <class Duration>
  constexpr DateTime(std::chrono::local_time<Duration> date) : time_point(date) {}
  constexpr explicit DateTime(std::chrono::milliseconds since1970) : time_point(since1970) {}
};

DateTime LocalNow();
DateTime UniversalNow();
// What universal time shows when the device's clock shows this.
DateTime ToUniversal(DateTime local);
DateTime ToLocal(DateTime universal);

// Sets the clock to a moment, for tests; from then on only frames move it. Without one it runs again.
void SetClock(std::optional<DateTime> universal, std::chrono::minutes aheadOfUniversal = {});

// Patterns are made of yyyy, yy, MM, dd, HH, mm and ss; all else stands for itself: "yyyy-MM-dd HH:mm:ss".
std::string FormatDate(DateTime date, std::string_view pattern);
// None when the text differs from the pattern in any character, or names no real date.
std::optional<DateTime> ParseDate(std::string_view text, std::string_view pattern);
