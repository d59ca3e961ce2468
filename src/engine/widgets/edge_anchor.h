#pragma once
#include <limits>

#include "engine/scene/object.h"

// Attaches its object to edges of the parent's widget, or of the screen, and follows when they move. If two
// opposite edges are set, stretches the object's widget between them. If code moves the object, it stays
// there until the edges move.
class EdgeAnchor : public Component {
 public:
  static void Describe(Kind<EdgeAnchor>& kind);

  // Moves the object to its anchored position now, even if code has moved it away.
  void Place();

  void OnEnable() override { Follow(); }
  void OnLateFrame() override { Follow(); }

  static constexpr float loose = std::numeric_limits<float>::quiet_NaN();
  // Distances from the edges, toward the inside.
  float left = loose, right = loose, bottom = loose, top = loose;
  bool screen = false; // uses the screen's edges, even if the parent has a widget

 private:
  struct Target {
    Ref<SceneObject> parent;
    Vec2 position{0}, size{0};
    bool operator==(const Target&) const = default;
  };

  void Follow();

  Target last;
};
