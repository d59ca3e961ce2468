#include "engine/base/date.h"

#include <fmt/format.h>

#include <array>
#include <charconv>
#include <ctime>

#include "engine/base/frame_clock.h"
#include "engine/base/game_time.h"

using namespace std::chrono;

namespace {

struct StoppedClock {
  DateTime universal;
  minutes aheadOfUniversal;
  double since; // unscaled time of the frame in which the clock was set
};
std::optional<StoppedClock> stopped;

// The parts of a date, in the order of `tokens`.
using Numbers = std::array<int, 7>;
constexpr std::array<std::string_view, 7> tokens{"yyyy", "yy", "MM", "dd", "HH", "mm", "ss"};

// Returns the index of the token with which the pattern begins, or the number of tokens if there is none.
std::size_t TokenAtStart(std::string_view pattern) {
  std::size_t token = 0;
  while (token < tokens.size() && !pattern.starts_with(tokens[token])) ++token;
  return token;
}

Numbers NumbersOf(DateTime date) {
  const auto day = floor<days>(date);
  const year_month_day calendar(day);
  const hh_mm_ss time(date - day);
  const int year(calendar.year());
  return {year,
          year % 100,
          static_cast<int>(static_cast<unsigned>(calendar.month())),
          static_cast<int>(static_cast<unsigned>(calendar.day())),
          static_cast<int>(time.hours().count()),
          static_cast<int>(time.minutes().count()),
          static_cast<int>(time.seconds().count())};
}

std::optional<DateTime> DateOf(const Numbers& numbers) {
  const auto [longYear, shortYear, month, day, hour, minute, second] = numbers;
  const year_month_day calendar(year(longYear != 0 ? longYear : 2000 + shortYear), std::chrono::month(month),
                                std::chrono::day(day));
  if (!calendar.ok() || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  return local_days(calendar) + hours(hour) + minutes(minute) + seconds(second);
}

// Returns by how much the device's clock is ahead of universal time at that moment.
seconds AheadAt(DateTime universal) {
  if (stopped) return stopped->aheadOfUniversal;
  const std::time_t moment = floor<seconds>(universal.time_since_epoch()).count();
  std::tm local{};
  localtime_r(&moment, &local);
  return seconds(local.tm_gmtoff);
}

} // namespace

DateTime UniversalNow() {
  if (stopped)
    return stopped->universal + round<milliseconds>(duration<double>(Time().unscaledTime - stopped->since));
  return DateTime(floor<milliseconds>(system_clock::now().time_since_epoch()));
}

DateTime LocalNow() {
  return ToLocal(UniversalNow());
}

DateTime ToLocal(DateTime universal) {
  return universal + AheadAt(universal);
}

DateTime ToUniversal(DateTime local) {
  return local - AheadAt(local - AheadAt(local));
}

void SetClock(std::optional<DateTime> universal, minutes aheadOfUniversal) {
  stopped.reset();
  if (universal) stopped = {*universal, aheadOfUniversal, Time().unscaledTime};
}

bool ClocksFollowFrames() {
  return stopped.has_value();
}

std::string FormatDate(DateTime date, std::string_view pattern) {
  const Numbers numbers = NumbersOf(date);
  std::string text;
  while (!pattern.empty()) {
    const std::size_t token = TokenAtStart(pattern);
    if (token == tokens.size()) {
      text += pattern.front();
      pattern.remove_prefix(1);
    } else {
      text += fmt::format("{:0{}}", numbers[token], tokens[token].size());
      pattern.remove_prefix(tokens[token].size());
    }
  }
  return text;
}

std::optional<DateTime> ParseDate(std::string_view text, std::string_view pattern) {
  Numbers numbers{0, 0, 1, 1, 0, 0, 0};
  while (!pattern.empty()) {
    const std::size_t token = TokenAtStart(pattern);
    const std::size_t length = token == tokens.size() ? 1 : tokens[token].size();
    const std::string_view piece = text.substr(0, length);
    if (token == tokens.size()) {
      if (piece != pattern.substr(0, 1)) return std::nullopt;
    } else {
      if (piece.size() != length || piece.find_first_not_of("0123456789") != piece.npos) return std::nullopt;
      std::from_chars(piece.data(), piece.data() + length, numbers[token]);
    }
    text.remove_prefix(length);
    pattern.remove_prefix(length);
  }
  return text.empty() ? DateOf(numbers) : std::nullopt;
}
