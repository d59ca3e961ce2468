/*
 * Moves the lobby's camera along a sloped line as the first finger drags. SetMoveLimit must supply
 * the ends and the slope first, and SetPossibleMove switches dragging on and off. OnFrame passes
 * touches inside the area to Drag, which waits until the press has lasted long enough.
 */
#include "stage/arena/ui_pve_view.h"

#include "engine/base/game_time.h"
#include "engine/host/input.h"

COMPONENT(UI_PVE_VIEW);

namespace {

// Height of the camera's limits above the given ends.
constexpr float aboveLimit = 0.73f;
// How far the camera moves if the finger moves by the height of the screen. With this value, the row keeps
// pace with the finger.
constexpr float axisPerScreenHeight = 130;

} // namespace

void UI_PVE_VIEW::Describe(Kind<UI_PVE_VIEW>& kind) {
  kind.Member("touch_rate_left", &UI_PVE_VIEW::touch_rate_left);
  kind.Member("touch_rate_right", &UI_PVE_VIEW::touch_rate_right);
  kind.Member("touch_rate_top", &UI_PVE_VIEW::touch_rate_top);
  kind.Member("touch_rate_bottom", &UI_PVE_VIEW::touch_rate_bottom);
  kind.Member("cameraSpeed", &UI_PVE_VIEW::cameraSpeed);
  kind.Member("maxPressTime", &UI_PVE_VIEW::maxPressTime);
}

void UI_PVE_VIEW::OnFrame() {
  if (!isMove || Touches().empty()) return;
  const Touch& touch = Touches().front();
  if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) {
    curPressTime = 0;
  } else if (IsInDragArea(touch.position)) {
    Drag(touch);
  }
}

bool UI_PVE_VIEW::IsInDragArea(Vec2 pixel) const {
  const Vec2 part = pixel / Vec2(ScreenSize());
  // Touches count y from the bottom, the area from the top. At a height of 1000, y = 900 gives
  // 0.1, which is outside an area that starts at 0.2.
  const float fromTop = 1 - part.y;
  return part.x >= touch_rate_left && part.x <= touch_rate_right && fromTop >= touch_rate_top &&
         fromTop <= touch_rate_bottom;
}

void UI_PVE_VIEW::Drag(const Touch& touch) {
  if (curPressTime < maxPressTime) {
    curPressTime += Time().delta;
    return;
  }
  const float axis = touch.moved.x / static_cast<float>(ScreenSize().y) * axisPerScreenHeight;
  // The camera moves against the finger, and y follows x by the slope.
  const Vec3 next = Object().Position() - Vec3(1, rate, 0) * (axis * Time().delta * cameraSpeed);
  // A step past a limit is dropped whole, not shortened.
  if (next.x >= vecLeftLimit.x && next.x <= vecRightLimit.x) Object().SetPosition(next);
}

void UI_PVE_VIEW::SetCameraFlag(ClearMode mode) {
  Object().Get<Camera>()->clear = mode;
}

void UI_PVE_VIEW::SetCameraPos(const Vec3& position) {
  Object().SetPosition({position.x, position.y, Object().Position().z});
}

void UI_PVE_VIEW::SetCameraRot(const Quat& rotation) {
  Object().SetRotation(rotation);
}

void UI_PVE_VIEW::SetMoveLimit(const Vec3& leftEnd, const Vec3& rightEnd) {
  vecLeftLimit = leftEnd + up * aboveLimit;
  vecRightLimit = rightEnd + up * aboveLimit;
  if (Object().Position().x < leftEnd.x) SetCameraPos(vecLeftLimit);
  if (Object().Position().x > rightEnd.x) SetCameraPos(vecRightLimit);
  const Vec3 line = rightEnd - leftEnd;
  // Ends at (0, 0) and (10, 2) give 0.2. Ends with the same x give 0 instead of a division by
  // zero.
  rate = line.x != 0 ? line.y / line.x : 0;
}
