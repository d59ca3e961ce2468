#pragma once
#include <string>
#include <vector>

#include "engine/base/error_watch.h"
#include "engine/base/log.h"

// What is logged as long as this object is there. Errors among it are for the test to judge.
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
