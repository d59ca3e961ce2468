#pragma once
#include "engine/drawing/overlay.h"

// Shows the number of frames per second.
class FPSDisplay : public Overlay {
 public:
  static void Describe(Kind<FPSDisplay>&) {}
  void OnStart() override { timeleft = updateInterval; }
  void OnFrame() override;
  std::vector<OverlayText> Texts() const override;

 private:
  static constexpr float updateInterval = 1; // seconds
  float fps = 0;
  float accum = 0; // sum of the frame rates since the last update
  float timeleft = 0;
  int frames = 0;
};
