#pragma once
#include <chrono>
#include <cstdint>
#include <optional>
#include <ratio>
#include <string_view>

// A date and a time of day as calendar and clock show them, in no time zone of its own.
using DateTime = std::chrono::local_time<std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>>;

// Reads exactly the form "yyyy-MM-dd HH:mm:ss"; none for any other text and for a day or time that isn't.
std::optional<DateTime> ParseDateTime(std::string_view text);
