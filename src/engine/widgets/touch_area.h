#pragma once
#include "engine/widgets/widget.h"

// Receives touches in a rectangle, which by default is the rectangle of the object's widget. Widget and area
// can be disabled separately. If several areas overlap, the one in front receives the touch. Areas that are
// cut off or fully transparent receive none.
class TouchArea : public Component {
 public:
  static void Describe(Kind<TouchArea>& kind);
  static Ref<TouchArea> At(Vec2 pixel);

  Rect LocalRect() const;
  void SetRect(Vec2 newCenter, Vec2 newSize);
  // Returns the pixel in the middle of the area.
  Vec2 OnScreen() const;
  // Converts a pixel to the object's coordinates.
  Vec2 PointAt(Vec2 pixel) const;

  // Movements are in interface units.
  Handlers<> press, release, click;
  Handlers<Vec2> drag;
  // A finger that was pressed elsewhere moves onto the area.
  Handlers<> dragOver;

 private:
  Vec2 center{0}, size{0}; // size 0: the size of the widget
};

// While locked, no widget receives touches.
void LockTouches(bool lock);
bool TouchesLocked();
