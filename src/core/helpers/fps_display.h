#pragma once
#include "engine/drawing/overlay.h"

// Shows how many frames are drawn in a second.
class FPSDisplay : public Overlay {
 public:
  static void Describe(Kind<FPSDisplay>&) {}
  void OnStart() override { timeleft = updateInterval; }
  void OnFrame() override;
  std::vector<OverlayText> Texts() const override;

 private:
  static constexpr float updateInterval = 1; // seconds
  float fps = 0;
  float accum = 0; // of the frame rates since the last update
  float timeleft = 0;
  int frames = 0;
};
