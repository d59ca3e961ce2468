#pragma once
#include <limits>

#include "engine/scene/object.h"

// Hangs its object on edges of the widget that it lies in, or of the screen, and follows them. Between two
// opposite edges its widget is stretched.
class EdgeAnchor : public Component {
 public:
  static void Describe(Kind<EdgeAnchor>& kind);

  // Moves the object now; otherwise it follows once a frame.
  void Place();

  void OnEnable() override { Place(); }
  void OnLateFrame() override { Place(); }

  static constexpr float loose = std::numeric_limits<float>::quiet_NaN();
  // How far inside each edge its own one lies.
  float left = loose, right = loose, bottom = loose, top = loose;
  bool screen = false; // even when it lies in a widget
};
