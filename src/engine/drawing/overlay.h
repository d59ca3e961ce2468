#pragma once
#include <string>
#include <vector>

#include "engine/base/rect.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/object.h"

class Canvas;

// Returns a size in pixels that is readable on any screen.
int OverlayFontSize();

// The position of `box` is in pixels from the top left of the screen.
struct OverlayText {
  Rect box;
  std::string text;
  int size = 16; // font size in pixels
  TextAlign align = TextAlign::Left;
  Color color{};
};

// Writes text over the whole picture while it is enabled. Used by developers.
class Overlay : public Component {
 public:
  virtual std::vector<OverlayText> Texts() const = 0;

  void OnEnable() override;
  void OnDisable() override;

  static void DrawAll(Canvas& canvas);
};
