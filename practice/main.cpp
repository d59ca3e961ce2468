#include <pwd.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <thread>

#include <fmt/ranges.h>
#include <nlohmann/json.hpp>

#include "commit.h"
#include "engine/base/date.h"
#include "engine/base/game_time.h"
#include "engine/base/log_line.h"
#include "engine/base/replace_file.h"
#include "engine/host/device.h"
#include "engine/scene/assets.h"
#include "practice/calendar.h"
#include "practice/memory/take_over.h"
#include "practice/options.h"
#include "practice/player/tables.h"
#include "practice/practice_server.h"
#include "practice/world/debug_commands.h"

namespace {

constexpr const char* usage = R"(A local server to play and test against: practice_server SETTINGS [OPTION...]
  SETTINGS                  file that the server writes for the client: client --settings SETTINGS
  --fresh                   starts with an empty world, and keeps the old save file under another name
  --forget NAME             deletes the account of that name
  --again                   keeps the world: ignores --fresh and --forget before this option
  --developer               also prints warnings, for example about requests that it drops
)";

// Help about requests to the running server.
constexpr const char* requests =
    R"(While the server runs, it takes debug commands and simulates faults. It prints its ADDRESS when it has started:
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
  std::filesystem::path data = folder("XDG_DATA_HOME"), home = folder("HOME");
  if (const passwd* user = getpwuid(getuid()); home.empty() && user)
    home = user->pw_dir; // in a system service
  if (!data.is_absolute()) data = home / ".local/share";
  return data / "varnhold/practice/memory.sqlite";
}

// Returns true if the server may write its settings there. A save file, for example, would be lost.
bool IsForSettings(const std::string& file) {
  const auto text = ReadTextFile(file);
  return !text || text->empty() || text->starts_with('{');
}

// A copy of the saved file for --days-ahead. It is deleted at the end, so that nothing from those days lasts.
class PassingCopy {
 public:
  // A restarted server continues with the copy of the one that was killed.
  PassingCopy(const std::filesystem::path& original, bool isRestart) : path(original.string() + ".ahead") {
    if (isRestart && std::filesystem::exists(path, ignored)) return;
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

// Returns true if the server has all its tables. Otherwise logs their names: heroes would lose the mounts,
// for example, that a missing table describes.
bool HasAllTables() {
  std::vector<std::string> missing;
  for (const std::string_view name : practice::TableNames()) {
    if (const auto path = practice::TablePath(name); !FindAssetFile(path)) missing.push_back(path);
  }
  if (missing.empty()) return true;
  LogError("These tables are missing in {}: {}. Restore them, then start the server again",
           (ShippedFolder() / "assets").lexically_normal().string(), fmt::join(missing, ", "));
  return false;
}

bool Remember(practice::PracticeServer& server, std::optional<PassingCopy>& copy,
              const std::filesystem::path& path, bool isFresh, bool isRestart, const std::string& forgotten) {
  if (server.world.daysAhead != std::chrono::days(0)) {
    LogInformation("Because of --days-ahead, nothing is saved: the server deletes its copy of {} at the end",
                   path.string());
    copy.emplace(path, isRestart);
    if (isFresh) copy->Remove();
    return server.RememberIn(copy->path, forgotten, true);
  }
  if (isFresh && std::filesystem::exists(path)) {
    const std::string reason = practice::SaveFile::WhyNoSave(path);
    if (reason == practice::SaveFile::inUse) {
      LogError("--fresh can't replace the save file {}: {}. Close the other game first", path.string(),
               reason);
      return false;
    }
    if (reason != practice::SaveFile::empty)
      LogInformation("The old save file is now {}", practice::SaveFile::SetAside(path, "old").string());
  }
  if (!server.RememberIn(path, forgotten)) return false;
  LogInformation("Save file: {}", path.string());
  return true;
}

} // namespace

int main(int count, char** words) {
  std::signal(SIGPIPE, SIG_IGN); // the program that reads its lines may end first
  const bool isDeveloper = std::ranges::count(std::span(words, count), std::string_view("--developer")) > 0;
  SetLogSink([isDeveloper](LogLevel level, std::string_view line) {
    if (isDeveloper || level != LogLevel::Warning) std::fputs(TimedLogLine(level, line).c_str(), stderr);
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
  const bool wantsHelp = std::ranges::count(options, "--help") > 0;
  if (wantsHelp || options.empty() || options[0].starts_with('-')) {
    fmt::print(wantsHelp ? stdout : stderr, "{}{}{}{}\n", usage, practice::DescribeOptions(), requests,
               practice::DebugCommandNames());
    return wantsHelp ? 0 : 2;
  }
  const auto assets = ShippedFolder() / "assets";
  if (!std::filesystem::is_directory(assets)) {
    LogError("There is no folder {}: start the server in the project's folder",
             std::filesystem::absolute(assets).lexically_normal().string());
    return 1;
  }
  SetAssetFolders({assets}); // for the tables
  if (!HasAllTables()) return 1;
  std::optional<PassingCopy> copy; // declared before the server, which writes into the copy until its end
  practice::PracticeServer server(ProgramFolder() / "patch");
  server.commit = COMMIT;
  // The client shows the server's hours, which a player compares with his own clock.
  practice::aheadOfUniversal = std::chrono::round<std::chrono::minutes>(LocalNow() - UniversalNow());
  bool isFresh = false, isRestart = false;
  std::string forgotten;
  std::optional<std::filesystem::path> named;
  for (const std::string& option : std::span(options).subspan(1)) {
    constexpr std::string_view forget = "--forget=", remember = "--remember=";
    if (option == "--fresh") {
      isFresh = true;
    } else if (option.starts_with(forget)) {
      forgotten = option.substr(forget.size());
    } else if (option.starts_with(remember)) {
      named = option.substr(remember.size());
    } else if (option == "--again") { // comes after the options of the server that was killed
      isFresh = false;
      isRestart = true;
      forgotten.clear();
    } else if (option != "--developer" && !practice::ApplyOption(server, option)) {
      LogError("There is no option {}. --help lists all options", option);
      return 2;
    }
  }
  if (!IsForSettings(options[0])) {
    LogError("{} contains no settings, so the server doesn't write its own there", options[0]);
    return 1;
  }
  if (named && !practice::CanSaveIn(*named, isFresh || isRestart)) return 1;
  if (!Remember(server, copy, named.value_or(MemoryPath()), isFresh, isRestart, forgotten)) return 1;
  if (const auto error = ReplaceFile(options[0], server.ClientSettings().dump(2))) {
    LogError("Can't write {}: {}", options[0], error.message());
    return 1;
  }
  LogInformation("The practice server is running at {}", server.web.Url(""));
  for (const int signal : {SIGTERM, SIGINT, SIGHUP}) EndOn(signal);
  for (double last = RealTime(); !isEnding;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    const double now = RealTime();
    server.Update(now - std::exchange(last, now));
  }
}
