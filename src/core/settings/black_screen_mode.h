#pragma once
#include "core/settings/sleep_mode.h"
#include "engine/scene/object.h"

class AlphaTween;
class Camera;
class Label;
class ProgressBar;

// Fades to black, and only shows the clock and the battery. Then the client does as little as possible.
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
  Ref<Camera> camera; // the scene's camera
  float cameraFar = 0;
};
