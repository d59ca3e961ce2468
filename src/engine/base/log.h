#pragma once
#include <functional>
#include <string_view>
#include <utility>

#include <fmt/format.h>

enum class LogLevel { Information, Warning, Error };

using LogSink = std::function<void(LogLevel, std::string_view line)>;

// Can be called on any thread.
void Log(LogLevel level, std::string_view line);
// Sends all further lines to the sink, one at a time. If the sink is empty, they go to the standard error
// output. Returns the previous sink.
LogSink SetLogSink(LogSink sink);

template <class... Values>
void LogInformation(fmt::format_string<Values...> format, Values&&... values) {
  Log(LogLevel::Information, fmt::format(format, std::forward<Values>(values)...));
}

template <class... Values>
void LogWarning(fmt::format_string<Values...> format, Values&&... values) {
  Log(LogLevel::Warning, fmt::format(format, std::forward<Values>(values)...));
}

template <class... Values>
void LogError(fmt::format_string<Values...> format, Values&&... values) {
  Log(LogLevel::Error, fmt::format(format, std::forward<Values>(values)...));
}
