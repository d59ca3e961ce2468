/*
 * Tests three small displays: the server's clock, the ping and battery of the device, and the
 * frame rate. They are fed through a static setter, through posted events and through the length
 * of the frames.
 */
#include "core/events/device_info_event.h"
#include "core/events/event_manager.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "kit/window_game.h"

using StatusWidgetsTest = WindowGame;

TEST_F(StatusWidgetsTest, TheServersClockRunsOnInItsOwnZone) {
  // The two numbers add up to 33 hours, which is 09:00 on the second day of 1970. The 600 frames
  // of 0.1 seconds then add a minute.
  UI_ServerTime::SetServerTime(32'400, 86'400);
  Frame(600, 0.1);
  Frame();
  // The widget is created after that minute, so the clock must run without anything showing it.
  Interface(R"(<include template="Prefabs/InGame/UI_ServerTime" at="Clock"/>)");
  EXPECT_EQ(TextAt("TimeLabel"), "1970-01-02 09:01:00");
  EXPECT_EQ(FormatDate(UI_ServerTime::ServerToday(), "dd HH:mm:ss"), "02 00:00:00");
}

TEST_F(StatusWidgetsTest, TheDeviceShowsPingAndBatteryUntilItIsGone) {
  const auto device =
      Interface(R"(<include template="Prefabs/InGame/UI_Device_Info" at="Device"/>)")->Find("Device");
  Frame();
  const auto tell = [](int key, Value value) {
    EventManager::instance().PostEvent(eEventMainKey::EMK_DEVICE_INFO, key, std::move(value));
    Frame();
  };
  // The values lie on both sides of the limits: the icon changes at 100 and at 200, and -1 has one
  // of its own.
  for (const auto& [ping, icon] : {std::pair(-1, "04"), {99, "01"}, {100, "02"}, {199, "02"}, {200, "03"}}) {
    tell(DeviceInfoEvent::ping, ping);
    EXPECT_TRUE(FindShown(IsShown("WiFi") ? "WiFi" : "Lte")->Get<Sprite>()->Name().ends_with(icon)) << ping;
  }
  tell(DeviceInfoEvent::batteryPercent, "57");
  // This isn't a number, so the 57 from before has to stay.
  tell(DeviceInfoEvent::batteryPercent, "full");
  EXPECT_FLOAT_EQ(FindShown("Step")->Get<Sprite>()->style.fill, 0.57f);
  device->DestroyNow();
  // A listener left behind would be called for a widget that no longer exists.
  EXPECT_FALSE(
      EventManager::instance().FindEventObject(eEventMainKey::EMK_DEVICE_INFO, DeviceInfoEvent::ping, {}));
}

TEST_F(StatusWidgetsTest, TheFrameRateIsZeroWhileTheGameStandsStill) {
  Interface(R"(<label at="Rate"/><UI_FrameRate at="Rate" text="."/>)");
  Frame(20, 0.04);
  EXPECT_EQ(TextAt("Rate"), "25.00 FPS");
  // Frames still come, but game time stands still. The rate must fall to zero instead of keeping
  // its last value.
  Time().scale = 0;
  Frame(30, 0.04);
  EXPECT_EQ(TextAt("Rate"), "0.00 FPS");
}
