/*
 * Passes each line to the sink that is set, or prints it to stderr with a prefix for its level.
 */
#include "engine/log.h"

#include <cstdio>

namespace {

LogSink& CurrentSink() {
  static LogSink sink;
  return sink;
}

} // namespace

void Log(LogLevel level, std::string_view line) {
  if (const LogSink sink = CurrentSink()) return sink(level, line);
  constexpr std::string_view names[] = {"", "warning: ", "error: "};
  fmt::print(stderr, "{}{}\n", names[static_cast<int>(level)], line);
}

LogSink SetLogSink(LogSink sink) {
  return std::exchange(CurrentSink(), std::move(sink));
}
