#include "engine/base/log.h"

#include <cstdio>
#include <mutex>

#include "engine/base/error_watch.h"

namespace {

// Recursive, since a sink may log itself.
std::recursive_mutex sinkMutex;

LogSink& CurrentSink() {
  static LogSink sink;
  return sink;
}

} // namespace

void Log(LogLevel level, std::string_view line) {
  const std::lock_guard lock(sinkMutex);
  if (level == LogLevel::Error) ErrorWatch::Note(line);
  if (const LogSink sink = CurrentSink()) return sink(level, line);
  constexpr std::string_view names[] = {"", "warning: ", "error: "};
  const std::string text = fmt::format("{}{}\n", names[static_cast<int>(level)], line);
  // Not with fmt::print, which throws when the disk is full or the terminal gone.
  std::fwrite(text.data(), 1, text.size(), stderr);
}

LogSink SetLogSink(LogSink sink) {
  const std::lock_guard lock(sinkMutex);
  return std::exchange(CurrentSink(), std::move(sink));
}
