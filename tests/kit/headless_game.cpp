/*
 * Sets up a complete game for one test and takes it down again, with a clock that moves only when
 * the test runs frames. The constructor puts the clock, input, random numbers, store and static
 * variables into a known state, and the destructor ends all objects and restores the host's
 * settings. In between, the input helpers post events and then run a frame, in which the game
 * handles them. The waiting helpers differ in what passes meanwhile: real time, game time or both.
 */
#include "kit/headless_game.h"

#include <SDL_stdinc.h>

#include <algorithm>

#include "engine/base/date.h"
#include "engine/base/game_time.h"
#include "engine/drawing/frame_drawer.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/host/device.h"
#include "engine/host/host.h"
#include "engine/host/store.h"
#include "engine/physics/layer_table.h"
#include "engine/scene/frame.h"
#include "engine/scene/template.h"
#include "engine/widgets/tap_guard.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/touch_area.h"
#include "kit/asset_files.h"
#include "kit/wait_until.h"

namespace {

// Owns the templates that tests read from text, because Template() hands out only references. The
// destructor clears them after Lifecycle::EndAll(), so they outlast the objects of the game.
std::vector<std::unique_ptr<SceneObject>>& Templates() {
  static std::vector<std::unique_ptr<SceneObject>> templates;
  return templates;
}

// Continues a touch that Press() began, and adds the units to the finger's last position. If no
// touch has that number, the assertion fails the test and leaves this function, so no event is
// posted and no frame runs.
void GoOnWith(int finger, TouchPhase phase, Vec2 units) {
  const auto touch = std::ranges::find(Touches(), finger, &Touch::number);
  ASSERT_NE(touch, Touches().end());
  PostInput(TouchEvent{finger, phase, touch->position + units});
  HeadlessGame::Frame();
}

} // namespace

HeadlessGame::HeadlessGame() {
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
  // Disable D-Bus. On a desktop, its library would connect and leak memory.
  SDL_setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);
  Time() = {};
  ForgetInput(); // after the clock, or the last touch of the game before lies in the future
  SetClock(ParseDate("2026-12-16 12:00", "yyyy-MM-dd HH:mm"));
  SeedRandom(1);
  SetScreenSize({1280, 720});
  Store() = {};
  SetAssetFolders({ASSETS, "bundles"});
  LoadLayerTable();
  // These run in the order of the list. The log sink is set only afterwards, so lines that they
  // log don't get into `log`.
  for (const auto putBack : putBackStatics) putBack();
  TapGuard::isOn = false;
  outer = SetLogSink([this](LogLevel, std::string_view line) { log.emplace_back(line); });
}

// The log sink captures `this`, so it must be replaced before the object is gone. That happens
// last, so `log` still collects what the steps before it report.
HeadlessGame::~HeadlessGame() {
  Lifecycle::EndAll();
  Templates().clear();
  // Reads the flag and clears it in one step, so that only a game that used such files makes the
  // next one load its assets again.
  if (std::exchange(AssetFiles::wereUsed, false)) ForgetAssets();
  // Keep the shipped assets for the next test: loading them takes a third of a test's time.
  static std::vector<std::shared_ptr<Asset>> kept;
  // The new list is complete before the old one is released, so an asset that is in both is never
  // dropped in between.
  kept = LoadedAssets();
  LockTouches(false);
  applicationQuits = hasDeveloperTools = false;
  targetFrameRate = 60;
  quality = {};
  SetDevice(std::make_unique<Device>());
  SetAskPerson({});
  ThisHost() = MakeDeskHost();
  SetClock({});
  SetLogSink(outer);
}

void HeadlessGame::Frame(int count, double seconds) {
  for (int i = 0; i < count; ++i) RunFrame(seconds);
}

// Rounds up to whole frames: Wait(0.02) runs two, because after the first only 0.0167 seconds have
// passed.
void HeadlessGame::Wait(double seconds) {
  for (double passed = 0; passed < seconds; passed += 1.0 / 60) Frame();
}

// Checks the condition once before any frame, so nothing runs if it is already true. The frames
// have a length of 0: they let the game handle what has arrived, but don't move its clock.
bool HeadlessGame::Soon(const std::function<bool()>& condition, double seconds) {
  const std::chrono::milliseconds most(std::lround(seconds * 1000));
  return condition() || WaitUntil(
                            [&] {
                              Frame(1, 0);
                              return condition();
                            },
                            most);
}

bool HeadlessGame::InTime(const std::function<bool()>& condition) {
  return WaitUntil([&] {
    Frame();
    return condition();
  });
}

// The condition is checked before each frame and once more after the last. With 0 seconds no frame
// runs, and the result is just the condition as it is now.
bool HeadlessGame::Within(double seconds, const std::function<bool()>& condition, double frame) {
  for (; seconds > 0 && !condition(); seconds -= frame) Frame(1, frame);
  return condition();
}

Ref<SceneObject> HeadlessGame::Template(std::string_view xml) {
  Templates().push_back(TemplateReader(xml, "test.template").Finish());
  return *Templates().back();
}

// The elements are an argument of the format, not part of it, so braces inside them are kept as
// they are.
Ref<SceneObject> HeadlessGame::Interface(std::string_view elements) {
  constexpr std::string_view around =
      R"(<template layer="UI"><interface/><interfaceCamera at="Camera"/>{}</template>)";
  const Ref<SceneObject> shown = Template(fmt::format(around, elements))->Copy();
  shown->name = "UI";
  return shown;
}

// A problem with the target fails the test but doesn't stop it: the touch is still posted, so a
// later Release() finds the finger.
void HeadlessGame::Press(std::string_view path, int finger) {
  const TapTarget target(path);
  EXPECT_EQ(target.problem, "");
  PostInput(TouchEvent{finger, TouchPhase::Began, target.pixel});
  Frame();
}

void HeadlessGame::Move(Vec2 units, int finger) {
  GoOnWith(finger, TouchPhase::Moved, units);
}

void HeadlessGame::Release(int finger) {
  GoOnWith(finger, TouchPhase::Ended, Vec2(0));
}

void HeadlessGame::Tap(std::string_view path) {
  Press(path);
  Release();
}

void HeadlessGame::Type(std::string_view text) {
  PostInput(TextEvent{std::string(text)});
  Frame();
}

// Both events are posted before the frame, so the key goes down and up within a single frame.
void HeadlessGame::Strike(Key key) {
  PostInput(KeyEvent{key, true});
  PostInput(KeyEvent{key, false});
  Frame();
}

void HeadlessGame::Back() {
  Strike(Key::Escape);
  Frame();
}

Bitmap HeadlessGame::Look() {
  const glm::ivec2 size = ScreenSize();
  const Window window("Test", size);
  return FrameDrawer().Look();
}

// Allows the text before searching, so it stays allowed even if no line contains it yet.
bool HeadlessGame::Logged(std::string_view part) const {
  AllowErrors(part);
  return std::any_of(log.begin(), log.end(),
                     [part](const std::string& line) { return line.find(part) != std::string::npos; });
}
