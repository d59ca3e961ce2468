#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <string_view>

// Date and time of day, without a time zone. The default value is the first of January of the year 1.
struct DateTime : std::chrono::local_time<std::chrono::milliseconds> {
  constexpr DateTime() : DateTime(std::chrono::local_days(std::chrono::year(1) / 1 / 1)) {}
  template <class Duration>
  constexpr DateTime(std::chrono::local_time<Duration> date) : time_point(date) {}
  constexpr explicit DateTime(std::chrono::milliseconds since1970) : time_point(since1970) {}
};

DateTime LocalNow();
DateTime UniversalNow();
// Returns the universal time for a time of the device's clock.
DateTime ToUniversal(DateTime local);
DateTime ToLocal(DateTime universal);

// Sets the clock to `universal`, for tests. After that, only frames move the clock. `nullopt` returns to the
// real clock.
void SetClock(std::optional<DateTime> universal, std::chrono::minutes aheadOfUniversal = {});

// Patterns consist of yyyy, yy, MM, dd, HH, mm and ss. Other characters are copied: "yyyy-MM-dd HH:mm:ss".
std::string FormatDate(DateTime date, std::string_view pattern);
// Returns `nullopt` if the text doesn't match the pattern exactly, or the date doesn't exist.
std::optional<DateTime> ParseDate(std::string_view text, std::string_view pattern);
