#include "app/run_log.h"

#include <sys/utsname.h>

#include <fstream>

#include "core/helpers/traces.h"
#include "engine/base/log_line.h"
#include "engine/host/device.h"
#include "engine/host/window.h"

namespace {

// Returns the name that the system gives itself, such as "Debian GNU/Linux 12 (bookworm)".
std::string DistributionName() {
  constexpr std::string_view key = "PRETTY_NAME=";
  std::ifstream file("/etc/os-release");
  for (std::string line; std::getline(file, line);) {
    if (!line.starts_with(key)) continue;
    std::erase(line, '"');
    return line.substr(key.size());
  }
  return "an unnamed distribution";
}

} // namespace

RunLog::RunLog(bool showsAll) {
  const auto path = DataFolder() / "log.txt";
  std::error_code ignored; // the first run has no earlier log
  std::filesystem::rename(path, DataFolder() / "log.before.txt", ignored);
  file.reset(std::fopen(path.c_str(), "w"));
  if (!showsAll) HideTraces();
  before = SetLogSink([this, showsAll](LogLevel level, std::string_view line) {
    const std::string text = TimedLogLine(level, line);
    if (file) {
      std::fwrite(text.data(), 1, text.size(), file.get());
      std::fflush(file.get()); // or a crash would lose the lines that explain it
    }
    if (showsAll || level == LogLevel::Error) std::fwrite(text.data(), 1, text.size(), stderr);
  });
}

RunLog::~RunLog() {
  SetLogSink(std::move(before));
}

void LogSystem(std::string_view version) {
  LogInformation("Varnhold {}, compiled with {}", version, __VERSION__);
  utsname system{};
  uname(&system);
  LogInformation("System: {}, {} {} on {}", DistributionName(), system.sysname, system.release,
                 system.machine);
}

void LogGraphics(const Window& window) {
  const std::string driver = window.GraphicsDriver();
  LogInformation("Graphics: {}", driver.empty() ? "none" : driver);
  LogInformation("Window: {} x {}{}", window.Size().x, window.Size().y,
                 window.IsOffScreen() ? ", off screen" : "");
}
