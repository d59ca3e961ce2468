#pragma once
#include "core/settings/sleep_mode.h"
#include "engine/scene/object.h"

class AlphaTween;
class Camera;
class Label;
class ProgressBar;

// Fades to black, where only the clock and the battery are to be seen, and then has the client do as little
// as possible.
class BlackScreenMode : public ScreenSleepMode {
 public:
  explicit BlackScreenMode(const SceneObject& screen);
  void Playing() override;
  void End() override;

 private:
  void OnFinished();

  Ref<Label> time, battery;
  Ref<ProgressBar> batteryState;
  Ref<AlphaTween> fade;
  Ref<Camera> camera; // of the scene
  float cameraFar = 0;
};
