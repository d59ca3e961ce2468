#pragma once
#include <limits>

#include "engine/scene/object.h"

// Hangs its object on edges of the widget that it lies in, or of the screen, and follows them when they move.
// Between two opposite edges its widget is stretched. What code moves away stays there until then.
class EdgeAnchor : public Component {
 public:
  static void Describe(Kind<EdgeAnchor>& kind);

  // Moves the object now, also one that was moved away.
  void Place();

  void OnEnable() override { Follow(); }
  void OnLateFrame() override { Follow(); }

  static constexpr float loose = std::numeric_limits<float>::quiet_NaN();
  // How far inside each edge its own one lies.
  float left = loose, right = loose, bottom = loose, top = loose;
  bool screen = false; // even when it lies in a widget

 private:
  struct Target {
    Ref<SceneObject> parent;
    Vec2 position{0}, size{0};
    bool operator==(const Target&) const = default;
  };

  void Follow();

  Target last;
};
