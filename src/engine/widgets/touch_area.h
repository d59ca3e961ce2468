#pragma once
#include "engine/widgets/widget.h"

// Takes the touches in a rectangle, by itself that of the widget on its object. It can be switched off
// without the widget, and the other way round. Of several at one place the front-most takes the touch; what
// can't be seen, as it is cut off or fully transparent, takes none.
class TouchArea : public Component {
 public:
  static void Describe(Kind<TouchArea>& kind);
  static Ref<TouchArea> At(Vec2 pixel);

  Rect LocalRect() const;
  void SetRect(Vec2 newCenter, Vec2 newSize);
  // The pixel in its middle.
  Vec2 OnScreen() const;
  // A pixel in the object's own coordinates.
  Vec2 PointAt(Vec2 pixel) const;

  // Moves are in units of the interface.
  Handlers<> press, release, click;
  Handlers<Vec2> drag;
  // A finger that is down somewhere else comes onto it.
  Handlers<> dragOver;

 private:
  Vec2 center{0}, size{0}; // without a size, that of the widget
};

// While they are locked, no touch reaches any widget.
void LockTouches(bool lock);
bool TouchesLocked();
