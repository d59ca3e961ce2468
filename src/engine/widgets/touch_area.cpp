/*
 * Gives an object a rectangle for touches and converts between pixels and the object's coordinates
 * through its interface camera. The choice of the area in front is left to the interface view. The
 * touch lock is one flag for the whole program.
 */
#include "engine/widgets/touch_area.h"

#include "engine/drawing/camera.h"
#include "engine/widgets/interface_view.h"

COMPONENT(TouchArea);

namespace {

bool touchesLocked = false;

} // namespace

void TouchArea::Describe(Kind<TouchArea>& kind) {
  kind.Name("touch");
  kind.Member("center", &TouchArea::center);
  kind.Member("size", &TouchArea::size);
  kind.Member("press", &TouchArea::press);
  kind.Member("release", &TouchArea::release);
  kind.Member("click", &TouchArea::click);
  kind.Member("drag", &TouchArea::drag);
  kind.Member("dragOver", &TouchArea::dragOver);
}

Ref<TouchArea> TouchArea::At(Vec2 pixel) {
  return InterfaceView().AreaAt(pixel);
}

Rect TouchArea::LocalRect() const {
  // Only a size of zero on both sides selects the widget, and `center` is ignored then. Without a
  // widget, the result is an empty rectangle at `center`.
  const Ref<Widget> widget = size == Vec2(0) ? Object().Get<Widget>() : nullptr;
  if (widget) return widget->LocalRect();
  return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

void TouchArea::SetRect(Vec2 newCenter, Vec2 newSize) {
  center = newCenter;
  size = newSize;
}

Vec2 TouchArea::OnScreen() const {
  const Ref<InterfaceCamera> camera = InterfaceCamera::Of(Object());
  // Without a camera, the result is (0, 0), which looks like any other pixel.
  return camera ? Vec2(camera->ToScreen(Object().ToWorld(Vec3(LocalRect().Center(), 0)))) : Vec2(0);
}

Vec2 TouchArea::PointAt(Vec2 pixel) const {
  const Ref<InterfaceCamera> camera = InterfaceCamera::Of(Object());
  return camera ? Vec2(Object().ToLocal(camera->FromScreen(Vec3(pixel, 0)))) : Vec2(0);
}

void LockTouches(bool lock) {
  // Locks aren't counted: one unlock ends any number of locks.
  touchesLocked = lock;
}
bool TouchesLocked() {
  return touchesLocked;
}
