#include <algorithm>
#include <chrono>
#include <thread>

#include "app/client.h"
#include "app/connection/settings_file.h"
#include "app/developer/start_lines.h"
#include "app/developer/step_player.h"
#include "app/run_log.h"
#include "commit.h"
#include "engine/base/error_watch.h"
#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/scene/assets.h"

namespace {

constexpr const char* usage = R"(Plays the game. Options:
  --settings FILE  overrides the settings that ship with the client, such as its servers
  --scene NAME     starts with this scene
  --steps FILE     plays a list of steps in real time, and saves pictures in build/pictures; the steps are
                   listed in src/app/developer/step_player.h
  --steps -        reads steps from standard input, and prints the result of each
  --size W H       sets the size of the window in pixels
  --developer      turns on developer shortcuts, overlays and the full log
  --version        prints the version
  --help           prints this list
)";

constexpr const char* version = VERSION " (" COMMIT ")";

struct Options : Client::Options {
  std::string settings;
  std::string steps;
};

// Returns false if the options are wrong.
bool Read(std::vector<std::string> words, Options& options) {
  std::ranges::reverse(words);
  const auto next = [&words] {
    if (words.empty()) return std::string();
    std::string word = words.back();
    words.pop_back();
    return word;
  };
  while (!words.empty()) {
    const std::string option = next();
    if (option == "--developer") {
      hasDeveloperTools = true;
    } else if (option == "--scene") {
      options.scene = next();
    } else if (option == "--settings") {
      options.settings = next();
    } else if (option == "--steps") {
      options.steps = next();
      options.playsSteps = true;
    } else if (option == "--size") {
      const int width = std::atoi(next().c_str());
      options.size = {width, std::atoi(next().c_str())};
    } else {
      return false;
    }
  }
  return !options.size || (options.size->x > 0 && options.size->y > 0);
}

// Longest time in seconds that a frame counts for, so that the game continues where it was after a pause.
// Physics can't catch up with more, and a hero would fall behind his path.
constexpr double longestFrame = 1.0 / 5;

void Run(Client& client) {
  for (double last = RealTime(); !applicationQuits;) {
    const double now = RealTime();
    client.Frame(std::min(now - std::exchange(last, now), longestFrame));
    const double frame = client.FrameSeconds();
    const double left = now + frame - RealTime();
    // A frame that has waited for the screen took nearly all of its time. Sleeping would miss the next
    // refresh.
    if (left > 0.1 * frame) std::this_thread::sleep_for(std::chrono::duration<double>(left));
  }
}

// Reads the steps file, if there is one, and applies its "start" lines. Returns `nullopt` and logs an error
// if that fails.
std::optional<std::vector<Step>> ReadStepsOf(Options& options) {
  if (options.steps.empty() || options.steps == "-") return std::vector<Step>();
  auto steps = ReadSteps(options.steps);
  if (!steps) return std::nullopt;
  for (const Step& step : *steps) {
    std::string line = step.text;
    if (TakeWord(line) != "start" || PrepareClient(line, options)) continue;
    const std::string what = TakeWord(line);
    const bool isForServer = what == "server" || what == "date";
    LogError("{}: \"{}\" {}", step.place, step.text,
             isForServer ? "can't reach the practice server, which is another program" : "can't be done");
    return std::nullopt;
  }
  return steps;
}

bool RunSteps(Client& client, const std::string& file, std::vector<Step> steps) {
  StepPlayer::Setup setup{[&] { return client.Look(); }};
  if (file == "-") {
    setup.partner = StepPlayer::AtStandardInput(true);
  } else {
    setup.pictures = "build/pictures" / std::filesystem::path(file).stem();
  }
  const ErrorWatch watch;
  StepPlayer::Begin(std::move(steps), std::move(setup));
  Run(client);
  const auto complaints = watch.Complaints();
  for (const std::string& complaint : complaints) fmt::print(stderr, "{}\n", complaint);
  return complaints.empty() && !StepPlayer::HasFailed();
}

} // namespace

int main(int count, char** words) {
  if (std::ranges::count(std::span(words, count), std::string_view("--help")) > 0) {
    fmt::print("{}", usage);
    return 0;
  }
  Options options;
  if (count == 2 && words[1] == std::string_view("--version")) {
    fmt::print("Varnhold {}\n", version);
    return 0;
  }
  if (!Read({words + 1, words + count}, options)) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  const RunLog log(hasDeveloperTools);
  LogCrashes(log);
  LogSystem(version);
  Client::OpenFiles();
  // If the settings can't be read, don't play steps. A player sees the error and can continue.
  if (!options.settings.empty() && !TakeSettings(options.settings) && options.playsSteps) return 1;
  auto steps = ReadStepsOf(options);
  if (!steps) return 1;
  if (!FindAssetFile("Scenes/" + options.scene, ".scene")) {
    LogError("There is no scene {} in {}", options.scene, (ShippedFolder() / "assets").string());
    return 1;
  }
  Client client(options);
  LogGraphics(client.GetWindow());
  if (options.playsSteps) return RunSteps(client, options.steps, std::move(*steps)) ? 0 : 1;
  const bool isUnseen = client.GetWindow().IsOffScreen() && !std::getenv("SDL_VIDEODRIVER");
  if (!client.CanDraw() || isUnseen) {
    LogError("The game can't be shown: it needs a display, and a graphics driver with OpenGL ES 3");
    return 1;
  }
  Run(client);
}
