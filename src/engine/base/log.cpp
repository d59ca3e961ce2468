#include "engine/base/log_line.h"

#include <cstdio>
#include <mutex>

#include "engine/base/date.h"
#include "engine/base/error_watch.h"

namespace {

// Recursive, because the sink may call Log.
std::recursive_mutex sinkMutex;

LogSink& CurrentSink() {
  static LogSink sink;
  return sink;
}

} // namespace

void Log(LogLevel level, std::string_view line) {
  const std::lock_guard lock(sinkMutex);
  ErrorWatch::Note(level, line);
  if (const LogSink sink = CurrentSink()) return sink(level, line);
  const std::string text = LogLine(level, line) + '\n';
  // Don't use fmt::print: it throws if the disk is full or the terminal is closed.
  std::fwrite(text.data(), 1, text.size(), stderr);
}

std::string LogLine(LogLevel level, std::string_view line) {
  constexpr std::string_view names[] = {"", "warning: ", "error: "};
  return fmt::format("{}{}", names[static_cast<int>(level)], line);
}

std::string TimedLogLine(LogLevel level, std::string_view line) {
  return fmt::format("{} {}\n", FormatDate(LocalNow(), "HH:mm:ss"), LogLine(level, line));
}

LogSink SetLogSink(LogSink sink) {
  const std::lock_guard lock(sinkMutex);
  return std::exchange(CurrentSink(), std::move(sink));
}
