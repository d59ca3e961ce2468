#include <unistd.h>

#include "engine/host/sound.h"
#include "engine/host/window.h"
#include "kit/headless_game.h"

namespace {

// A program can open display and sound device only once, so each case runs in a separate program.
class BareMachineDeathTest : public HeadlessGame {
 public:
  BareMachineDeathTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }

  [[noreturn]] static void RunWithoutDisplay() {
    for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(name);
    SetLogSink({});
    const Window window("Test", glm::ivec2(64, 64));
    _exit(window.IsOffScreen() && window.CanDraw() ? 0 : 1);
  }

  [[noreturn]] static void RunWithoutSound() {
    setenv("SDL_AUDIODRIVER", "missing", 1);
    SetLogSink({});
    SoundSource& source = NewObject("Speaker").Add<SoundSource>();
    for (const char* clip : {"Sound/Impact/Tick", "Sound/Impact/BGM_Login"}) {
      source.SetClip(LoadAssetAs<SoundClip>(clip));
      source.Play();
    }
    _exit(source.Playing() ? 0 : 1);
  }
};

} // namespace

TEST_F(BareMachineDeathTest, WhatIsMissingIsSaidOnceAndTheClientRunsOn) {
  EXPECT_EXIT(RunWithoutDisplay(), testing::ExitedWithCode(0), "^warning: There is no display[^\n]*\n$");
  EXPECT_EXIT(RunWithoutSound(), testing::ExitedWithCode(0), "^warning: There is no sound device[^\n]*\n$");
}
