// Plays a walk: a steps file (src/app/developer/step_player.h), off screen, with a fresh data folder and a
// practice server of its own. Client and server use one clock that doesn't follow real time, so each run is
// the same. These lines of the file set how the game starts:
//   start scene Showroom
//   start size 1600 720
//   start language ENGLISH         the player's choice; KOREA if missing
//   start store BGM 0              a saved setting of the client, a whole number or a text
//   start settings {"showLogo": false}
//   start server --captcha         see practice/options.cpp
//   start date 2026-12-17 09:00    for client and server; noon of the day before if missing
//   start developer
// Such lines after the file's name replace those in the file: walk FILE 'start language KOREA'
// With "-" after the file's name, another program continues from the end of the walk: it writes a step to
// standard input, and reads the answer from standard output (StepPlayer::Partner).
// WALK_DATA names a data folder that is kept, for instance to play a second day of the same player:
//   export WALK_DATA=/tmp/days
//   walk FILE 'start date 2026-12-17 09:00' 'start server --remember=/tmp/days/server.sqlite'
#include <nlohmann/json.hpp>

#include "app/client.h"
#include "app/developer/start_lines.h"
#include "app/developer/step_player.h"
#include "core/helpers/traces.h"
#include "core/settings/game_setting.h"
#include "engine/base/date.h"
#include "engine/base/error_watch.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "practice/lockstep.h"
#include "practice/options.h"
#include "practice/practice_server.h"
#include "practice/world/debug_commands.h"

namespace {

constexpr double frame = 1.0 / 30;
constexpr double longestWalk = 2 * 60 * 60; // seconds of game time

// A small system has no browser, and a larger one would open its own for each page.
class DeviceWithoutBrowser : public Device {
  void Open(const std::string&) override {}
};

// Returns false if the line can't be understood.
bool Prepare(std::string line, Client::Options& options, practice::PracticeServer& server) {
  if (TakeWord(line) != "start") return true;
  std::string value = line;
  const std::string what = TakeWord(value);
  if (what == "server") return practice::ApplyOption(server, value);
  if (what != "date") return PrepareClient(line, options);
  const auto date = ParseDate(value, "yyyy-MM-dd HH:mm");
  SetClock(date);
  return date.has_value();
}

void Walk(std::vector<Step> steps, bool goesOn, const std::filesystem::path& pictures,
          const std::filesystem::path& patchFolder) {
  SeedRandom(1);
  SetDevice(std::make_unique<DeviceWithoutBrowser>());
  SetClock(ParseDate("2026-12-16 12:00", "yyyy-MM-dd HH:mm"));
  Client::OpenFiles();
  Client::Options options{.playsSteps = true};
  PrepareClient("language KOREA", options);
  practice::PracticeServer server(patchFolder);
  server.world.greetsNewcomers = server.world.givesQuests = server.realm.veteransHavePlayed = false;
  GameSetting::GetInstance().Read(server.ClientSettings().dump());
  for (const Step& step : steps) {
    if (!Prepare(step.text, options, server))
      return LogError("{}: \"{}\" can't be done", step.place, step.text);
  }
  if (!hasDeveloperTools) HideTraces();
  // Either `start server --kw` or the client's settings choose the edition for both.
  if (server.world.edition == e_Server_Mode::KW) GameSetting::GetInstance().servermode = e_Server_Mode::KW;
  server.SetEdition(GameSetting::GetInstance().servermode);
  Client client(options);
  StepPlayer::Setup setup{
      [&] { return client.Look(); }, pictures,
      [&](std::string_view name) { return practice::RunDebugCommand(server.world, name); }};
  if (goesOn) {
    setup.partner = StepPlayer::AtStandardInput(false);
  } else {
    steps.push_back({"the end", "quit"});
  }
  StepPlayer::Begin(std::move(steps), std::move(setup));
  while (!applicationQuits) {
    client.Frame(frame);
    practice::UpdateInStep(server, frame);
    if (RealTime() > longestWalk && !goesOn) return LogError("the walk takes too long");
  }
  if (StepPlayer::HasFailed()) LogError("the client has ended before the last step");
}

} // namespace

int main(int count, char** words) {
  if (count < 2) {
    fmt::print(stderr,
               "Plays a walk without a display, from the project's root: walk tests/walks/NAME.steps [-]\n");
    return 2;
  }
  const std::filesystem::path file = words[1];
  auto steps = ReadSteps(file);
  if (!steps) return 1;
  bool goesOn = false;
  for (const std::string_view word : std::span(words, count).subspan(2)) {
    if (word == "-") {
      goesOn = true;
    } else {
      steps->push_back({"the command line", std::string(word)});
    }
  }
  const auto pictures = "build/pictures" / file.stem();
  std::filesystem::remove_all(pictures);
  const char* keptData = std::getenv("WALK_DATA");
  std::string data = keptData ? keptData : std::filesystem::temp_directory_path() / "walk_XXXXXX";
  if (!keptData && !mkdtemp(data.data())) return 1;
  setenv("CLIENT_DATA", data.c_str(), 1);
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  // On a desktop SDL's D-Bus library would connect, and leak memory.
  setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);

  const ErrorWatch watch(LogLevel::Warning);
  Walk(std::move(*steps), goesOn, pictures, ProgramFolder() / "patch");
  if (!keptData) std::filesystem::remove_all(data);
  const auto complaints = watch.Complaints();
  for (const std::string& complaint : complaints) fmt::print(stderr, "{}\n", complaint);
  const bool passed = complaints.empty() && !StepPlayer::HasFailed();
  fmt::print(stderr, "{} {} after {:.0f} s of play\n", file.string(), passed ? "passed" : "FAILED",
             RealTime());
  return passed ? 0 : 1;
}
