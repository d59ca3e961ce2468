#include <unistd.h>

#include <cstring>

#include "engine/host/sound.h"
#include "engine/host/window.h"
#include "kit/headless_game.h"
#include "kit/temporary_folder.h"
#include "kit/wait_until.h"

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

  // Plays the same music twenty times at once. Returns true if the device gets a loud sum below full scale.
  static bool IsLoudSumWhole() {
    const TemporaryFolder folder;
    const auto file = folder.path / "recorded";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    for (int i = 0; i < 20; ++i) {
      SoundSource& source = NewObject("Speaker").Add<SoundSource>();
      source.SetClip(LoadAssetAs<SoundClip>("Sound/Impact/BGM_Login"));
      source.Play();
    }
    const auto loudest = [&file] {
      const std::string bytes = ReadTextFile(file).value_or("");
      std::vector<float> samples(bytes.size() / sizeof(float));
      std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(float));
      float most = 0;
      for (const float sample : samples) most = std::max(most, std::abs(sample));
      return most;
    };
    return WaitUntil([&loudest] { return loudest() > 0.95f; }) && loudest() <= 1;
  }
};

} // namespace

TEST_F(BareMachineDeathTest, WhatIsMissingIsSaidOnceAndTheClientRunsOn) {
  EXPECT_EXIT(RunWithoutDisplay(), testing::ExitedWithCode(0), "^warning: There is no display[^\n]*\n$");
  EXPECT_EXIT(RunWithoutSound(), testing::ExitedWithCode(0), "^warning: There is no sound device[^\n]*\n$");
}

TEST_F(BareMachineDeathTest, NoSumOfSoundsIsCutOff) {
  EXPECT_EXIT(_exit(IsLoudSumWhole() ? 0 : 1), testing::ExitedWithCode(0), "");
}
