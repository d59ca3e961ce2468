/*
 * Averages the frame rates of an interval and shows the result until the next one is ready.
 * OnFrame sums and resets; Texts only reads `fps`.
 */
#include "core/helpers/fps_display.h"

#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"

COMPONENT(FPSDisplay);

void FPSDisplay::OnFrame() {
  const GameTime& time = Time();
  // A delta of 0 would be a divisor below.
  if (time.delta <= 0) return;
  timeleft -= time.delta;
  // With a scale of 0.5 and a delta of 0.01, the frame counts as 50 per second.
  accum += time.scale / time.delta;
  ++frames;
  if (timeleft > 0) return;
  fps = accum / static_cast<float>(frames);
  timeleft = updateInterval;
  accum = 0;
  frames = 0;
}

std::vector<OverlayText> FPSDisplay::Texts() const {
  if (fps == 0) return {}; // nothing is measured yet
  const glm::ivec2 screen = ScreenSize();
  const Rect box{50, 0, static_cast<float>(screen.x), static_cast<float>(screen.y * 2 / 100)};
  return {{box, fmt::format("({:.0f} fps, {:.2f} ms)", fps, 1000 / fps), OverlayFontSize()}};
}
