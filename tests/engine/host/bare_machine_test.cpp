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

  // Plays the looped sound several times at once. Returns what the device gets in that time: two samples for
  // each 1/44100 s.
  static std::vector<float> Record(const char* clip, int times, std::size_t seconds) {
    const TemporaryFolder folder;
    const auto file = folder.path / "recorded";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "0", 1); // faster than a listener
    setenv("SDL_AUDIO_DISK_TIMESCALE", "0", 1); // the same in SDL 3
    for (int i = 0; i < times; ++i) {
      SoundSource& source = NewObject("Speaker").Add<SoundSource>();
      source.SetClip(LoadAssetAs<SoundClip>(clip));
      source.loop = true;
      source.Play();
    }
    // The device has been writing silence since the first clip was loaded.
    const std::size_t begin = std::filesystem::file_size(file);
    std::vector<float> samples(2 * 44100 * seconds);
    const std::size_t bytes = samples.size() * sizeof(float);
    if (!WaitUntil([&] { return std::filesystem::file_size(file) >= begin + bytes; })) return {};
    std::memcpy(samples.data(), ReadTextFile(file).value().data() + begin, bytes);
    return samples;
  }

  // Returns true if the device gets a loud sum below full scale.
  static bool IsLoudSumWhole() {
    const auto samples = Record("Sound/Impact/BGM_Impact_StageClear", 20, 2);
    float loudest = 0;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    return loudest > 0.9f && loudest <= 1;
  }

  // Returns true if the second round of a tune follows the first without a gap, and sounds the same.
  static bool IsLoopWhole() {
    const char* music = "Sound/Impact/BGM_Single_PVE";
    const auto samples = Record(music, 1, 50);
    const float length = LoadAssetAs<SoundClip>(music)->Length(); // about 41 s
    const auto round = 2 * static_cast<std::size_t>(std::lround(44100 * length));
    constexpr std::size_t second = 2 * 44100;
    float loudest = 0, difference = 0;
    for (std::size_t i = second; i + round < samples.size(); ++i) {
      loudest = std::max(loudest, std::abs(samples[i]));
      difference = std::max(difference, std::abs(samples[i + round] - samples[i]));
    }
    return loudest > 0.1f && difference < 0.01f;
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

TEST_F(BareMachineDeathTest, MusicLoopsWithoutAGap) {
  EXPECT_EXIT(_exit(IsLoopWhole() ? 0 : 1), testing::ExitedWithCode(0), "");
}
