#include <algorithm>
#include <chrono>
#include <thread>

#include "app/desk_question.h"
#include "app/developer/step_player.h"
#include "core/common_method.h"
#include "core/settings/game_setting.h"
#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawing.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "engine/host/input.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/widgets/control.h"
#include "engine/widgets/label.h"

namespace {

constexpr const char* usage = R"(The client. Options:
  --settings FILE  build settings that hold before those it ships with: its servers, above all
  --scene NAME     starts with this scene
  --steps FILE     plays a list of steps, see src/app/developer/step_player.h
  --size W H       of the window, in pixels
  --developer      with developer shortcuts and overlays
)";

struct Options {
  std::string scene = "GameOption";
  std::string settings;
  std::string steps;
  glm::ivec2 size{1280, 720};
};

// False when they can't be understood.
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
    } else if (option == "--size") {
      options.size = {std::atoi(next().c_str()), std::atoi(next().c_str())};
    } else {
      return false;
    }
  }
  return options.size.x > 0 && options.size.y > 0;
}

bool TakeSettings(const std::string& file) {
  const auto text = ReadTextFile(file);
  if (text && GameSetting::GetInstance().Read(*text)) return true;
  LogError("{}: the settings can't be read", file);
  return false;
}

std::optional<std::string> TextOfKey(std::string_view key) {
  if (!key.starts_with("IDS_")) return std::nullopt;
  std::string text = CommonMethod::GetLocalText(key);
  // A key on the screen says that its text is missing.
  return text.empty() ? std::nullopt : std::optional(std::move(text));
}

// The longest time that a frame counts for: after a pause the game goes on where it stood.
constexpr double longestFrame = 1.0 / 3;

void Run(Window& window) {
  double last = RealTime();
  bool isTyping = false;
  while (!applicationQuits) {
    for (WindowEvent& event : window.TakeEvents()) PostInput(std::move(event));
    SetScreenSize(window.PictureSize());
    const double now = RealTime();
    RunFrame(std::min(now - last, longestFrame));
    last = now;
    Store().Save(); // what this frame has changed outlasts a sudden end
    const bool wantsText = KeyboardOwner() != nullptr;
    if (wantsText != std::exchange(isTyping, wantsText)) window.AcceptText(wantsText);
    const double left = now + 1.0 / std::max(targetFrameRate, 1) - RealTime();
    if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
  }
  Lifecycle::TellAll("OnQuit", [](Component& component) { component.OnQuit(); });
  Lifecycle::EndAll();
  Store().Save();
}

} // namespace

int main(int count, char** words) {
  Options options;
  if (!Read({words + 1, words + count}, options)) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  Store() = KeyValueStore(DataFolder() / "store.json");
  SetAssetFolders({"assets"});
  if (!options.settings.empty() && !TakeSettings(options.settings)) return 1;
  Window window("Client", options.size.x, options.size.y);
  const auto drawer = window.CanDraw() ? std::make_unique<FrameDrawer>() : nullptr;
  // Off screen nobody looks, and drawing without a graphics card would take most of each frame.
  if (drawer && !window.IsOffScreen()) {
    SetDrawStep([&] {
      drawer->Draw(window.Size());
      window.Present();
    });
  }
  Label::SetLookup(TextOfKey);
  if (!window.IsOffScreen() || !options.steps.empty()) SetAskPerson(&DeskQuestion::Ask);
  LoadScene(options.scene);
  const auto look = [&] { return drawer ? drawer->Look() : Bitmap(); };
  if (!options.steps.empty() && !StepPlayer::Begin(options.steps, look)) return 1;
  Run(window);
  return StepPlayer::HasFailed() ? 1 : 0;
}
