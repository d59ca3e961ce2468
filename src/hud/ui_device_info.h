#pragma once
#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"

class Label;
class Sprite;
struct EventParam;

// Shows the kind and quality of the network, the battery and the device's clock.
class UI_Device_Info : public Component, public EventListener {
 public:
  static void Describe(Kind<UI_Device_Info>& kind);
  void OnCreate() override;
  void OnEnable() override { StartRoutine(UpdateBattery()); }
  void OnDisable() override { StopAllRoutines(); }
  void OnDestroy() override;

 private:
  void NetStateSetting(EventParam& ping); // ping in milliseconds; negative if it failed
  void BatterySetting(EventParam& percent); // percentage as a text
  void BatterySettingIso(EventParam& level);
  void NetSpriteSetting(std::string_view spriteNum);
  void TimeSetting();
  Routine UpdateBattery();
  void ReadBattery();
  void ShowBattery(float level);

  Ref<Sprite> LteIcon, WiFiIcon, Battery, Charge, Step;
  Ref<Label> Text, Time;
  float batteryLevel = 0; // last value read from the device
};
