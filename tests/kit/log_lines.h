#pragma once
#include <string>
#include <vector>

#include "engine/base/error_watch.h"
#include "engine/base/log.h"

// Collects the lines that are logged as long as this object exists. Errors among them don't fail the test;
// check them yourself.
class LogLines {
 public:
  LogLines() {
    before = SetLogSink([this](LogLevel, std::string_view line) { lines.emplace_back(line); });
  }
  ~LogLines() { SetLogSink(before); }
  LogLines(const LogLines&) = delete;
  LogLines& operator=(const LogLines&) = delete;

  std::vector<std::string> lines;

 private:
  LogSink before;
  ErrorWatch watch;
};
