#pragma once
#include <string>
#include <vector>

#include "engine/base/rect.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/object.h"

class Canvas;

// Readable on any screen.
int OverlayFontSize();

// Its place is in pixels from the top left of the screen.
struct OverlayText {
  Rect box;
  std::string text;
  int size = 16; // of the font, in pixels
  TextAlign align = TextAlign::Left;
  Color color{};
};

// Writes over all that is drawn while it is enabled, for those who work on the client.
class Overlay : public Component {
 public:
  virtual std::vector<OverlayText> Texts() const = 0;

  void OnEnable() override;
  void OnDisable() override;

  static void DrawAll(Canvas& canvas);
};
