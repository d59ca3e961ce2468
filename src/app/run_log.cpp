#include "app/run_log.h"

#include "engine/base/log_line.h"
#include "engine/host/device.h"

RunLog::RunLog(bool showsAll) {
  const auto path = DataFolder() / "log.txt";
  std::error_code ignored; // there may be none yet
  std::filesystem::rename(path, DataFolder() / "log.before.txt", ignored);
  file.reset(std::fopen(path.c_str(), "w"));
  before = SetLogSink([this, showsAll](LogLevel level, std::string_view line) {
    const std::string text = TimedLogLine(level, line);
    if (file) {
      std::fwrite(text.data(), 1, text.size(), file.get());
      std::fflush(file.get()); // or a crash would take the lines that tell of it
    }
    if (showsAll || level != LogLevel::Information) std::fwrite(text.data(), 1, text.size(), stderr);
  });
}

RunLog::~RunLog() {
  SetLogSink(std::move(before));
}
