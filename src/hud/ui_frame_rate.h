#pragma once
#include "engine/scene/kind.h"

class Label;

// Shows the average frame rate of each interval.
class UI_FrameRate : public Component {
 public:
  static void Describe(Kind<UI_FrameRate>& kind);
  void OnStart() override { timeleft = updateInterval; }
  void OnFrame() override;

 private:
  Ref<Label> text;
  float updateInterval = 0.5f, timeleft = 0;
  float accum = 0;
  int frames = 0;
};
