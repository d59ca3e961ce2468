#include "app/run_log.h"

#include <execinfo.h>
#include <signal.h>
#include <sys/utsname.h>
#include <unistd.h>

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

int crashLog = -1;

// Only calls functions that are safe after a crash, when the heap may be damaged.
void WriteCrash(int signal) {
  constexpr int deepest = 64;
  void* frames[deepest];
  const int depth = backtrace(frames, deepest);
  constexpr std::string_view head = "The client has crashed: signal ";
  const char number[] = {static_cast<char>('0' + signal / 10), static_cast<char>('0' + signal % 10), '\n'};
  for (const int file : {crashLog, STDERR_FILENO}) {
    if (file < 0 || write(file, head.data(), head.size()) < 0 || write(file, number, sizeof number) < 0)
      continue;
    backtrace_symbols_fd(frames, depth, file);
  }
  raise(signal); // ends the program, because the handler runs only once
}

} // namespace

void LogCrashes(const RunLog& log) {
  crashLog = log.Descriptor();
  void* first = nullptr;
  backtrace(&first, 1); // loads the library that it needs, which isn't possible after a crash
  static std::array<char, 64 * 1024> stack; // after an endless recursion, the usual stack is full
  const stack_t other{.ss_sp = stack.data(), .ss_flags = 0, .ss_size = stack.size()};
  sigaltstack(&other, nullptr);
  struct sigaction action{};
  action.sa_handler = &WriteCrash;
  action.sa_flags = static_cast<int>(SA_RESETHAND | SA_ONSTACK | SA_NODEFER);
  for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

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
