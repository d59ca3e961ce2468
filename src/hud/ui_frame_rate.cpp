#include "hud/ui_frame_rate.h"

#include "engine/widgets/label.h"

COMPONENT(UI_FrameRate);

void UI_FrameRate::Describe(Kind<UI_FrameRate>& kind) {
  kind.Member("text", &UI_FrameRate::text);
  kind.Member("updateInterval", &UI_FrameRate::updateInterval);
}

void UI_FrameRate::OnFrame() {
  const GameTime& time = Time();
  // While the game is paused, measure the interval in real time, so that the display changes to 0.
  timeleft -= time.delta > 0 ? time.delta : time.unscaledDelta;
  accum += time.delta > 0 ? time.scale / time.delta : 0;
  ++frames;
  if (timeleft > 0) return;
  text->SetText(Format("{0:F2} FPS", accum / frames));
  accum = 0;
  frames = 0;
  timeleft = updateInterval;
}
