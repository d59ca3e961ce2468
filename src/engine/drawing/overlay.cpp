/*
 * Keeps the enabled overlays in one shared list and draws their texts onto a canvas. DrawAll asks
 * the overlays for their texts anew in each call, so they can change from frame to frame.
 */
#include "engine/drawing/overlay.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"

namespace {

std::vector<Ref<Overlay>>& LiveOverlays() {
  static std::vector<Ref<Overlay>> overlays;
  return overlays;
}

} // namespace

int OverlayFontSize() {
  // A screen 1080 pixels high gives 1080 * 2.5 / 100 = 27 pixels.
  return static_cast<int>(static_cast<float>(ScreenSize().y) * 2.5f / 100);
}

void Overlay::OnEnable() {
  LiveOverlays().emplace_back(*this);
}
void Overlay::OnDisable() {
  std::erase(LiveOverlays(), Ref<Overlay>(*this));
}

void Overlay::DrawAll(Canvas& canvas) {
  const Vec2 screen(ScreenSize());
  canvas.Look(glm::ortho(0.0f, screen.x, 0.0f, screen.y), screen);
  for (const Ref<Overlay>& overlay : LiveOverlays()) {
    for (const OverlayText& text : overlay->Texts()) {
      const TextStyle style{.size = static_cast<float>(text.size),
                            .align = text.align,
                            .place = TextPlace::Top,
                            .color = text.color,
                            .colorMarks = false};
      // The canvas has y = 0 at the bottom, as set by Look above, but the boxes are measured from
      // the top, so y is turned over here.
      const Rect box{text.box.x, screen.y - text.box.Top(), text.box.width, text.box.height};
      canvas.Add(LayOutText(text.text, style), Anchor(box, style));
    }
  }
}
