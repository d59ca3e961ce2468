#include <chrono>
#include <csignal>
#include <cstdio>
#include <thread>

#include <nlohmann/json.hpp>

#include "engine/base/date.h"
#include "engine/base/game_time.h"
#include "engine/base/log_line.h"
#include "engine/base/replace_file.h"
#include "engine/host/device.h"
#include "engine/scene/assets.h"
#include "practice/calendar.h"
#include "practice/options.h"
#include "practice/practice_server.h"
#include "practice/world/debug_commands.h"

namespace {

constexpr const char* usage = R"(A local server to play and test against: practice_server SETTINGS [OPTION...]
  SETTINGS                  file that the server writes for the client: client --settings SETTINGS
  --fresh                   starts with an empty world, and keeps the old save file under another name
  --forget NAME             deletes the account of that name
  --developer               also prints its address and what it does, not only errors
)";

// Help about requests to the running server. With --developer, the server prints its ADDRESS when it has
// started.
constexpr const char* requests =
    R"(While the server runs, it takes debug commands and simulates faults. ./run --developer prints the ADDRESS:
  curl ADDRESS/debug/mail
  curl 'ADDRESS/misbehave/world?how=late&answer=SM_ACCOUNT_CHARACTER_LIST&seconds=5'
Debug commands: )";

volatile std::sig_atomic_t isEnding = 0;

// Ends the server on that signal, unless the program that started it has disabled the signal, as
// tools/play.sh does.
void EndOn(int signal) {
  if (std::signal(signal, [](int) { isEnding = 1; }) == SIG_IGN) std::signal(signal, SIG_IGN);
}

std::filesystem::path MemoryPath() {
  const auto folder = [](const char* variable) {
    const char* value = std::getenv(variable);
    return std::filesystem::path(value ? value : "");
  };
  std::filesystem::path data = folder("XDG_DATA_HOME");
  if (!data.is_absolute()) data = folder("HOME") / ".local/share";
  return data / "varnhold/practice/memory.sqlite";
}

// A copy of the saved file for --days-ahead. It is deleted at the end, so that nothing from those days lasts.
class PassingCopy {
 public:
  explicit PassingCopy(const std::filesystem::path& original) : path(original.string() + ".ahead") {
    Remove(); // left over by a server that was killed
    for (const std::string part : practice::SaveFile::parts)
      std::filesystem::copy_file(original.string() + part, path + part, ignored);
  }
  ~PassingCopy() { Remove(); }

  void Remove() {
    for (const std::string part : practice::SaveFile::parts) std::filesystem::remove(path + part, ignored);
  }

  const std::string path;

 private:
  std::error_code ignored; // some parts of the file may not exist
};

bool Remember(practice::PracticeServer& server, std::optional<PassingCopy>& copy, bool isFresh,
              const std::string& forgotten) {
  const auto path = MemoryPath();
  if (server.world.daysAhead != std::chrono::days(0)) {
    LogInformation("The server works on a copy of the save file, and deletes the copy when it ends");
    copy.emplace(path);
    if (isFresh) copy->Remove();
    return server.RememberIn(copy->path, forgotten);
  }
  if (isFresh && std::filesystem::exists(path))
    LogInformation("The old save file is now {}", practice::SaveFile::SetAside(path, "old").string());
  if (!server.RememberIn(path, forgotten)) return false;
  LogInformation("Save file: {}", path.string());
  return true;
}

} // namespace

int main(int count, char** words) {
  const bool isDeveloper = std::ranges::count(std::span(words, count), std::string_view("--developer")) > 0;
  SetLogSink([isDeveloper](LogLevel level, std::string_view line) {
    if (isDeveloper || level == LogLevel::Error) std::fputs(TimedLogLine(level, line).c_str(), stderr);
  });
  std::vector<std::string> options;
  for (const std::string_view word : std::span(words + 1, words + count)) {
    // Join the words of a name: --forget Player 1.
    if (options.size() > 1 && !word.starts_with('-')) {
      options.back() += (options.back().find('=') == std::string::npos ? "=" : " ") + std::string(word);
    } else {
      options.emplace_back(word);
    }
  }
  bool isFresh = false;
  std::string forgotten;
  SetAssetFolders({ShippedFolder() / "assets"}); // for the tables
  std::optional<PassingCopy> copy; // declared before the server, which writes into the copy until its end
  practice::PracticeServer server(ProgramFolder() / "patch");
  // The client shows the server's hours, which a player compares with his own clock.
  practice::aheadOfUniversal = std::chrono::round<std::chrono::minutes>(LocalNow() - UniversalNow());
  const auto apply = [&](const std::string& option) {
    constexpr std::string_view forget = "--forget=";
    if (option == "--developer") return true;
    if (option == "--fresh") return isFresh = true;
    if (!option.starts_with(forget)) return practice::ApplyOption(server, option);
    forgotten = option.substr(forget.size());
    return true;
  };
  const bool wantsHelp = std::ranges::count(options, "--help") > 0;
  if (wantsHelp || options.empty() || options[0].starts_with('-') ||
      !std::all_of(options.begin() + 1, options.end(), apply)) {
    fmt::print(wantsHelp ? stdout : stderr, "{}{}{}{}\n", usage, practice::DescribeOptions(), requests,
               practice::DebugCommandNames());
    return wantsHelp ? 0 : 2;
  }
  const auto isOwnFile = [](const std::string& option) { return option.starts_with("--remember="); };
  if (!(std::ranges::any_of(options, isOwnFile) ? server.memory != nullptr
                                                : Remember(server, copy, isFresh, forgotten))) {
    LogError("The save file can't be opened, so the server stops. Is another practice server running?");
    return 1;
  }
  if (const auto error = ReplaceFile(options[0], server.ClientSettings().dump(2))) {
    LogError("Can't write {}: {}", options[0], error.message());
    return 1;
  }
  LogInformation("The practice server is running at {}", server.web.Url(""));
  LogInformation("practice_server --help lists its debug commands and the faults that it can simulate");
  for (const int signal : {SIGTERM, SIGINT, SIGHUP}) EndOn(signal);
  for (double last = RealTime(); !isEnding;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    const double now = RealTime();
    server.Update(now - std::exchange(last, now));
  }
}
