#pragma once
#include <memory>

#include "core/helpers/stopwatch.h"
#include "engine/widgets/key_listener.h"

// A screen that is shown while nobody touches the device.
class ScreenSleepMode {
 public:
  virtual ~ScreenSleepMode() = default;
  virtual void Playing() = 0; // called once a frame
  virtual void End() = 0;
};

// Takes all keys while the sleep screen is shown, so that the key that hides it does nothing else.
class SleepScreen : public KeyListener {
 public:
  static void Describe(Kind<SleepScreen>&) {}

 private:
  bool TakeKey(Key) override { return true; }
};

// Shows a sleep screen after a minute without touches. The next touch hides it.
class SleepMode : public Component {
 public:
  static void Describe(Kind<SleepMode>& kind);
  void OnCreate() override { WakeUp(); }
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;

  bool IsAsleep() const { return mode != nullptr; }

  static constexpr double waitSeconds = 60;
  Ref<SceneObject> uiScreenMode;
  Ref<SceneObject> uiCamera; // camera that draws the sleep screen

 private:
  void WakeUp();
  Routine WatchTouches();

  Stopwatch stopWatch; // since the last touch
  std::unique_ptr<ScreenSleepMode> mode; // null while awake
};
