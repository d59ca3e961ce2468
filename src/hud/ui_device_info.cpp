/*
 * Keeps the network icon, clock and battery gauge current from two sources. Events bring the ping
 * and battery values, and a routine that runs while the widget is enabled reads the battery from
 * the device every 15 seconds. The clock has no timer here: it is set whenever the network display
 * is. The battery paths all end in ShowBattery, which limits the value to the gauge's range.
 */
#include "hud/ui_device_info.h"

#include "core/events/device_info_event.h"
#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "engine/host/device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Device_Info);

namespace {

constexpr float UPDATETIME = 15;
constexpr auto mainKey = eEventMainKey::EMK_DEVICE_INFO;

} // namespace

void UI_Device_Info::Describe(Kind<UI_Device_Info>& kind) {
  kind.Member("LteIcon", &UI_Device_Info::LteIcon);
  kind.Member("WiFiIcon", &UI_Device_Info::WiFiIcon);
  kind.Member("Text", &UI_Device_Info::Text);
  kind.Member("Battery", &UI_Device_Info::Battery);
  kind.Member("Charge", &UI_Device_Info::Charge);
  kind.Member("Step", &UI_Device_Info::Step);
  kind.Member("Time", &UI_Device_Info::Time);
}

void UI_Device_Info::OnCreate() {
  const auto listen = [this](int key, auto handler) {
    OnEvent(*this, mainKey, key, std::bind_front(handler, this));
  };
  listen(DeviceInfoEvent::ping, &UI_Device_Info::NetStateSetting);
  listen(DeviceInfoEvent::batteryPercent, &UI_Device_Info::BatterySetting);
  listen(DeviceInfoEvent::batteryShare, &UI_Device_Info::BatterySettingIso);
  // Shows the best quality until the first ping arrives, and sets the clock for the first time.
  NetSpriteSetting("01");
  if (Battery) Battery->style.fill = 1;
  SetShown(Charge, false);
}

// Removes the events of this widget. Other widgets of this class still use the shared state.
void UI_Device_Info::OnDestroy() {
  EventManager& events = EventManager::instance();
  for (const int key :
       {DeviceInfoEvent::ping, DeviceInfoEvent::batteryPercent, DeviceInfoEvent::batteryShare}) {
    // The search includes this object, so the listeners of other widgets under the same keys stay
    // registered.
    if (const auto own = events.FindEventObject(mainKey, key, Object())) events.ReleaseEventObject(*own);
  }
}

void UI_Device_Info::NetStateSetting(EventParam& ping) {
  const int time = ping.param.As<int>();
  // A ping of 99 gives "01", 100 gives "02", 200 gives "03", and a failed one gives "04".
  NetSpriteSetting(time < 0 ? "04" : time < 100 ? "01" : time < 200 ? "02" : "03");
}

void UI_Device_Info::NetSpriteSetting(std::string_view spriteNum) {
  // Whatever isn't a local network counts as mobile, so having no connection also shows the mobile
  // icon.
  const bool wireless = ThisDevice().Reachable() == Network::LocalArea;
  SetShown(WiFiIcon, wireless);
  SetShown(LteIcon, !wireless);
  if (const Ref<Sprite> icon = wireless ? WiFiIcon : LteIcon)
    icon->SetName(Format(wireless ? "icon_wifi_{0}" : "icon_3g_{0}", spriteNum));
  if (Text) Text->SetText(wireless ? "WIFI" : "3G/LTE");
  TimeSetting();
}

void UI_Device_Info::TimeSetting() {
  if (Time) Time->SetText(FormatDate(LocalNow(), "HH:mm"));
}

void UI_Device_Info::BatterySetting(EventParam& percent) {
  // The text "85" becomes a fill of 0.85. If it can't be read as a number, the gauge keeps its
  // value.
  if (int number = 0; ReadNumber(percent.param.As<std::string>(), number)) ShowBattery(number / 100.0f);
}

void UI_Device_Info::BatterySettingIso(EventParam& level) {
  LogMgr::Log(LogEnum::Default, "BatteryState : {0}", level.param.As<float>());
  // This event already carries a share from 0 to 1, so it isn't divided by 100.
  ShowBattery(level.param.As<float>());
}

// Never ends by itself; OnDisable stops it, and the next OnEnable starts it again with an
// immediate reading.
Routine UI_Device_Info::UpdateBattery() {
  while (true) {
    ReadBattery();
    co_await Seconds(UPDATETIME);
  }
}

void UI_Device_Info::ReadBattery() {
  // The events don't change batteryLevel, so a reading equal to the previous one leaves the value
  // that an event has shown.
  const float level = ThisDevice().BatteryLevel();
  // Show a full battery if the device has none.
  if (std::exchange(batteryLevel, level) != level) ShowBattery(level < 0 ? 1 : level);
}

void UI_Device_Info::ShowBattery(float level) {
  if (Step) Step->style.fill = std::clamp(level, 0.0f, 1.0f);
}
