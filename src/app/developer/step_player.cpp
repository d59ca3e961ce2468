#include "app/developer/step_player.h"

#include <map>
#include <sstream>

#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/host/application.h"
#include "engine/host/input.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/control.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"

COMPONENT(StepPlayer);

namespace {

constexpr double patience = 30; // seconds

bool hasFailed = false;

// The first word of a text, which is taken off it with the blanks behind it.
std::string TakeWord(std::string& text) {
  const auto end = std::min(text.find(' '), text.size());
  std::string word = text.substr(0, end);
  text.erase(0, std::min(text.find_first_not_of(' ', end), text.size()));
  return word;
}

// Why a finger can't reach the object now; empty when it can.
std::string Unreachable(std::string_view path) {
  return TouchesLocked() ? "touches are locked" : TapTarget(path).problem;
}

std::optional<Key> KeyNamed(std::string_view name) {
  static const auto named = [] {
    std::map<std::string, Key, std::less<>> keys{{"return", Key::Return},       {"escape", Key::Escape},
                                                 {"backspace", Key::Backspace}, {"space", Key::Space},
                                                 {"shift", Key::LeftShift},     {"control", Key::LeftControl},
                                                 {"alt", Key::LeftAlt},         {"pad.", Key::KeypadPeriod}};
    for (int i = 0; i < 12; ++i) keys[fmt::format("f{}", i + 1)] = Key(static_cast<int>(Key::F1) + i);
    for (int i = 0; i < 10; ++i)
      keys[fmt::format("pad{}", (i + 1) % 10)] = Key(static_cast<int>(Key::Keypad1) + i);
    return keys;
  }();
  if (name.size() == 1) return Key(name[0]);
  const auto found = named.find(name);
  return found == named.end() ? std::nullopt : std::optional(found->second);
}

} // namespace

void StepPlayer::Describe(Kind<StepPlayer>&) {}

bool StepPlayer::HasFailed() {
  return hasFailed;
}

bool StepPlayer::Begin(const std::filesystem::path& file, std::function<Bitmap()> look) {
  hasFailed = false;
  const auto steps = ReadTextFile(file);
  if (!steps) {
    LogError("{}: the steps can't be read", file.string());
    return false;
  }
  SceneObject& object = NewObject("StepPlayer");
  object.SurviveSceneChanges();
  StepPlayer& player = object.Add<StepPlayer>();
  player.look = std::move(look);
  player.StartRoutine(player.Play(*steps));
  return true;
}

Routine StepPlayer::Play(std::string steps) {
  static const std::map<std::string, Routine (StepPlayer::*)(std::string), std::less<>> known{
      {"wait", &StepPlayer::WaitFor}, {"tap", &StepPlayer::Tap},    {"drag", &StepPlayer::Drag},
      {"type", &StepPlayer::Type},    {"key", &StepPlayer::Strike}, {"picture", &StepPlayer::SavePicture},
      {"quit", &StepPlayer::Quit},
  };
  std::istringstream lines(steps);
  while (!hasFailed && std::getline(lines, step)) {
    std::string rest = step;
    const std::string word = TakeWord(rest);
    if (word.empty() || word.starts_with('#')) continue;
    const auto found = known.find(word);
    if (found == known.end()) {
      Fail("there is no such step");
    } else {
      co_await (this->*found->second)(rest);
    }
  }
}

void StepPlayer::Fail(std::string_view why) {
  LogError("step \"{}\": {}", step, why);
  hasFailed = true;
  applicationQuits = true;
}

Wait StepPlayer::Patiently(std::function<std::string()> problem) {
  return Until([this, problem = std::move(problem), due = RealTime() + patience] {
    const std::string why = problem();
    if (!why.empty() && RealTime() > due) Fail(why);
    return why.empty() || hasFailed;
  });
}

Routine StepPlayer::WaitFor(std::string what) {
  float seconds = 0;
  if (ReadNumbers(what, std::span(&seconds, 1))) {
    co_await RealSeconds(seconds);
    co_return;
  }
  std::string name = what;
  const std::string word = TakeWord(name);
  co_await Patiently([word, name, what]() -> std::string {
    if (word == "scene") return ActiveScene() == name ? "" : "the scene is " + ActiveScene();
    if (word == "no") return FindShown(name) ? "it is still shown" : "";
    return FindShown(what) ? "" : "it isn't shown";
  });
}

Routine StepPlayer::Tap(std::string path) {
  co_await Patiently([path] { return Unreachable(path); });
  if (hasFailed) co_return;
  const Vec2 pixel = TapTarget(path).pixel;
  PostInput(TouchEvent{0, TouchPhase::Began, pixel});
  PostInput(TouchEvent{0, TouchPhase::Ended, pixel});
  // One frame for each.
  co_await NextFrame();
  co_await NextFrame();
}

Routine StepPlayer::Drag(std::string pathAndWay) {
  constexpr int moves = 12;
  std::string way = pathAndWay;
  const std::string path = TakeWord(way);
  Vec2 units;
  if (!ReadNumbers(way, std::span(&units.x, 2))) {
    Fail("two numbers must say how far");
    co_return;
  }
  co_await Patiently([path] { return Unreachable(path); });
  if (hasFailed) co_return;
  const Vec2 start = TapTarget(path).pixel,
             whole = units * static_cast<float>(ScreenSize().y) / interfaceHeight;
  PostInput(TouchEvent{0, TouchPhase::Began, start});
  for (int i = 1; i <= moves; ++i) {
    co_await NextFrame();
    PostInput(
        TouchEvent{0, TouchPhase::Moved, start + whole * static_cast<float>(i) / static_cast<float>(moves)});
  }
  PostInput(TouchEvent{0, TouchPhase::Ended, start + whole});
  co_await NextFrame();
  co_await NextFrame();
}

Routine StepPlayer::Type(std::string text) {
  co_await Patiently([] { return KeyboardOwner() ? "" : "no input has the keyboard"; });
  PostInput(TextEvent{text});
  co_await NextFrame();
}

Routine StepPlayer::Strike(std::string names) {
  std::vector<Key> keys;
  do {
    const auto key = KeyNamed(TakeWord(names));
    if (!key) {
      Fail("there is no such key");
      co_return;
    }
    keys.push_back(*key);
  } while (!names.empty());
  for (const Key key : keys) PostInput(KeyEvent{key, true});
  co_await NextFrame();
  for (const Key key : keys) PostInput(KeyEvent{key, false});
  co_await NextFrame();
}

Routine StepPlayer::SavePicture(std::string file) {
  // By then all has followed what the steps before have changed.
  co_await EndOfFrame();
  const Bitmap picture = look();
  if (picture.pixels.empty()) {
    Fail("nothing can be drawn on this machine");
  } else if (!SaveBitmap(picture, file)) {
    Fail("the picture can't be saved");
  }
}

Routine StepPlayer::Quit(std::string) {
  applicationQuits = true;
  co_await NextFrame();
}
