/*
 * Checks what depends on the measured frame rate or on idle time: the limit on the frame rate, the
 * plainer display of crowded places, the sleep screen and the overlays for developers. The tests
 * start the game and then feed it frames of a chosen length, so that it measures the speed that
 * the test wants. Several checks sit just before and just after a deadline, so the lengths of the
 * steps add up and can't be changed one by one.
 */
#include "core/helpers/fps_display.h"
#include "core/helpers/screen_log.h"
#include "core/settings/frame_modulator.h"
#include "core/settings/play_optimize.h"
#include "engine/base/date.h"
#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/host/device.h"
#include "engine/widgets/label.h"
#include "kit/started_game.h"
#include "world/windows/ui_world_map.h"

namespace {

class FrameRateTest : public StartedGame {
 public:
  // Runs frames at that rate for that many seconds.
  static void Play(double seconds, double fps) {
    // The number of frames is rounded, so that a product slightly below a whole number doesn't
    // lose a frame.
    Frame(static_cast<int>(std::round(seconds * fps)), 1 / fps);
  }
};

class PhoneWithBattery : public Device {
 public:
  float BatteryLevel() const override { return 0.42f; }
};

} // namespace

TEST_F(FrameRateTest, StaysALittleBelowWhatTheDeviceCanDo) {
  GameOption& option = Start();
  Wait(1); // until the next scene has started
  option.SetFrameRateType(3);
  EXPECT_EQ(targetFrameRate, 60);
  Play(5, 50);
  // The long frame makes the measurement begin again. The 5.9 seconds after it are not enough for
  // a result, but 0.3 more are, so the 5 seconds before it don't count.
  Frame(1, 0.3); // this frame makes the measurement useless
  Play(5.9, 50);
  EXPECT_EQ(targetFrameRate, 60);
  Play(0.3, 50);
  // The limit goes below the measured 50, to a rate that the device can hold.
  EXPECT_EQ(targetFrameRate, 42);
  // The limit holds for about 100 seconds: nothing has changed after 99, and 2 more lift it.
  Play(99, 42);
  EXPECT_EQ(targetFrameRate, 42);
  Play(2, 42);
  EXPECT_EQ(targetFrameRate, 9999); // no limit, to measure again
  Frame(1, 0.3);
  Play(20, 16);
  EXPECT_EQ(targetFrameRate, 9999); // too slow to need a limit
  option.SetFrameRateType(0);
  Play(20, 50);
  // The device easily reaches 15, so the player's choice stands however fast the frames come.
  EXPECT_EQ(targetFrameRate, 15);
}

TEST_F(FrameRateTest, CrowdedPlacesShowLess) {
  using enum E_FIELDSCENE_SUBTYPE;
  constexpr auto FIELD = E_SceneType::FIELD;
  GameOption& option = Start();
  PlayOptimize& optimizer = *option.playOptimize;
  option.SetEffectDrawType(EffectDrawType::GUILD);
  // Besides returning the flag, this checks that shadows and effects agree with it, so each call
  // tests the whole switch.
  const auto isOptimized = [&] {
    EXPECT_EQ(quality.shadows, !optimizer.optimized);
    EXPECT_EQ(option.GetEffectDrawType(),
              optimizer.optimized ? EffectDrawType::LOCAL : EffectDrawType::GUILD);
    return optimizer.optimized;
  };
  optimizer.OnEnterScene(FIELD, MINE);
  EXPECT_TRUE(isOptimized());
  // In this kind of place the measured rate doesn't matter: 30 frames a second don't end the
  // plainer display. Only leaving does.
  Play(25, 30);
  EXPECT_TRUE(isOptimized());
  optimizer.OnExitScene();
  EXPECT_FALSE(isOptimized());

  optimizer.OnEnterScene(FIELD, NONE);
  // The limits for beginning and ending lie apart. 12.5 frames a second don't start the plainer
  // display, and later don't end it either; it takes 10 to start and 20 to end. This keeps it from
  // flickering on and off.
  Play(10.5, 12.5);
  EXPECT_FALSE(isOptimized());
  Play(11, 10);
  EXPECT_TRUE(isOptimized());
  Play(11, 12.5);
  EXPECT_TRUE(isOptimized());
  Play(21, 20);
  EXPECT_FALSE(isOptimized());

  SceneObject& windows = NewObject("UI_WorldMap"); // single play destroys the world's windows
  windows.Add<UI_WorldMap>();
  Frame();
  optimizer.OnEnterScene(FIELD, NONE);
  windows.Destroy();
  // Even 5 frames a second change nothing once the world's windows are gone.
  Play(21, 5);
  EXPECT_FALSE(isOptimized());
}

TEST_F(FrameRateTest, CrowdedPlacesLeaveThePlayersChoiceOfEffectsAlone) {
  Start().SetEffectDrawType(EffectDrawType::GUILD);
  GameOption::instance->playOptimize->BeginPlayOptimize();
  // The game restarts while the plainer display is on. It must not have saved its own LOCAL as the
  // player's choice.
  GameOption& option = Restart();
  EXPECT_EQ(option.GetEffectDrawType(), EffectDrawType::GUILD);

  option.playOptimize->BeginPlayOptimize();
  // The player chooses during the plainer display, so ending it must keep PARTY and not bring back
  // GUILD.
  option.SetEffectDrawType(EffectDrawType::PARTY);
  option.playOptimize->EndPlayOptimize();
  EXPECT_EQ(option.GetEffectDrawType(), EffectDrawType::PARTY);
}

TEST_F(FrameRateTest, TheScreenSleepsUntilItIsTouched) {
  AllowErrors("there is no text IDS_SleepMode"); // the tables are loaded later
  SetDevice(std::make_unique<PhoneWithBattery>());
  SetClock(ParseDate("2026-03-01 07:05:00", "yyyy-MM-dd HH:mm:ss"));
  GameOption& option = Start();
  option.SetSleepMode(true);
  const Ref<SceneObject> screen = option.Object().Find("SleepMode/Screen");
  // The idle time already adds up here, so the screen appears soon after the next scene has
  // loaded. The clock started at 07:05:00, and the 70 seconds make it 07:06.
  Wait(70);
  EXPECT_FALSE(screen->Shown()); // there is no sleep screen at the sign-in
  LoadScene("Showroom");
  Frame(2);
  EXPECT_TRUE(screen->Shown());
  const Ref<Camera> camera = Camera::Main();
  // The value is copied now, because the sleeping game pulls the camera's range in to draw next to
  // nothing and has to restore it on waking.
  const float far = camera->farthest;
  EXPECT_EQ(screen->Find("Time")->Get<Label>()->Text(), "07   06");
  EXPECT_EQ(screen->Find("Battery")->Get<Label>()->Text(), "42%");
  Wait(2.1);
  EXPECT_EQ(targetFrameRate, 5);
  EXPECT_LT(camera->farthest, 1);

  Strike(Key::Space);
  Frame();
  EXPECT_FALSE(screen->Shown());
  EXPECT_EQ(targetFrameRate, 30);
  EXPECT_EQ(camera->farthest, far);
  // The key press started the idle time anew: a full minute has to pass, so 59 seconds are too few
  // and 61 are enough.
  Wait(59);
  EXPECT_FALSE(screen->Shown());
  Wait(2);
  EXPECT_TRUE(screen->Shown());
  option.SetSleepMode(false);
  Frame();
  // Turning the mode off destroys the screen, and the reference then tests as false.
  EXPECT_FALSE(screen);
}

TEST_F(FrameRateTest, OverlaysTellDevelopersMore) {
  GameOption& option = Start();
  const auto textsOf = [](const Overlay& overlay) {
    std::vector<std::string> texts;
    for (const OverlayText& text : overlay.Texts()) texts.push_back(text.text);
    return texts;
  };
  const ScreenLog& lines = *option.Object().Get<ScreenLog>();
  option.AddScreenLog("unseen");
  EXPECT_EQ(textsOf(lines)[2], "");
  option.SetScreenLog(true);
  // Only the latest 30 lines are kept, newest first, so 31 leads and 2 comes last. Lines added
  // while the log was off are dropped.
  for (int i = 1; i <= 31; ++i) option.AddScreenLog(std::to_string(i));
  option.AddScreenLog("place", "town");
  // A line with a name replaces the earlier one of that name instead of adding another.
  option.AddScreenLog("place", "field");
  EXPECT_TRUE(textsOf(lines)[2].starts_with("31\n30\n"));
  EXPECT_TRUE(textsOf(lines)[2].ends_with("\n3\n2\n"));
  EXPECT_EQ(textsOf(lines).back(), "place : field\n");

  option.SetShowFPS(true);
  // Half speed must not halve the displayed rate: real time counts, and 1000 / 50 gives 20 ms a
  // frame.
  Time().scale = 0.5f;
  Play(5, 50);
  EXPECT_EQ(textsOf(*option.Object().Get<FPSDisplay>()).front(), "(50 fps, 20.00 ms)");
}
