/*
 * Turns a figure by dragging and moves its camera by touch or wheel. Input for the camera only
 * changes the targets ztarget and htarget; MoveCamera then brings the camera closer to them on
 * every frame. CharacterZoomInit has to supply the camera and its starting position first, while
 * turning needs only ActiveRotate and a press.
 */
#include "ui/widgets/ui_character_rotate.h"

#include <algorithm>

#include "engine/base/game_time.h"
#include "engine/drawing/camera.h"
#include "engine/host/input.h"

COMPONENT(UI_CharacterRotate);

namespace {

// A drag over two thirds of the screen's height turns the figure once.
constexpr float axisPerScreenHeight = 54;
constexpr float leastWay = 10; // pixels that a finger has to move before the camera follows
constexpr float step = 0.25f;
constexpr float following = 5; // share of the distance that the camera moves in a second

bool HasLeft(const Touch& touch, Vec2 anchor) {
  return touch.phase == TouchPhase::Moved && glm::distance(touch.position, anchor) > leastWay;
}

} // namespace

void UI_CharacterRotate::Describe(Kind<UI_CharacterRotate>& kind) {
  kind.Member("rotationSpeed", &UI_CharacterRotate::rotationSpeed);
  kind.Member("BasicCameraPosition", &UI_CharacterRotate::BasicCameraPosition);
  kind.Operation("OnPointerDown", &UI_CharacterRotate::OnPointerDown);
  kind.Operation("SetIsZoom", &UI_CharacterRotate::SetIsZoom); // no layout calls this
}

void UI_CharacterRotate::OnPointerDown() {
  if (!isRotating) return;
  dragging = true;
  curPressTime = 0;
}

void UI_CharacterRotate::OnFrame() {
  if (isRotating) CharacterRotation();
  if (isZoom && characterCamera) CharacterZoom();
}

void UI_CharacterRotate::CharacterRotation() {
  const auto& touches = Touches();
  if (touches.empty() || touches.front().phase == TouchPhase::Ended ||
      touches.front().phase == TouchPhase::Canceled)
    dragging = false;
  if (!dragging) return;
  // Until the press has lasted maxPressTime, movement is dropped, so a short tap or swipe doesn't
  // turn the figure.
  if (curPressTime < maxPressTime) {
    curPressTime += Time().delta;
    return;
  }
  // Dividing by the height makes the turn independent of the resolution. With a speed of 10, 100
  // pixels on a screen 1000 high give 5.4 units, or 54 degrees.
  const float axis = touches.front().moved.x / static_cast<float>(ScreenSize().y) * axisPerScreenHeight;
  const Quat turn = glm::angleAxis(glm::radians(-axis * rotationSpeed), Object().Up());
  Object().SetRotation(turn * Object().Rotation());
}

void UI_CharacterRotate::CharacterZoomInit(Ref<Camera> camera) {
  characterCamera = camera;
  if (!camera) return;
  camera->Object().SetLocalPosition(BasicCameraPosition);
  isZoom = true;
  // The targets must match the new position, or MoveCamera would pull the camera back towards the
  // old ones.
  ztarget = BasicCameraPosition.z;
  htarget = BasicCameraPosition.y;
}

void UI_CharacterRotate::CharacterZoom() {
  const auto& touches = Touches();
  if (touches.size() == 1) Lift(touches.front());
  if (touches.size() == 2) Pinch(touches[0], touches[1]);
  ztarget += WheelTurn() * step;
  MoveCamera();
}

// Moves the camera up or down while the finger moves.
void UI_CharacterRotate::Lift(const Touch& touch) {
  if (touch.phase == TouchPhase::Began) firstTouches[0] = touch.position;
  const Vec2 way = touch.position - firstTouches[0];
  // The way has to be longer than leastWay and more vertical than horizontal. 30 pixels up and 12
  // aside move the camera, but 30 up and 40 aside don't.
  if (touch.phase != TouchPhase::Moved || std::abs(way.y) <= std::max(leastWay, std::abs(way.x))) return;
  // Counts from the present height, not from the old target, so the target stays at most one step
  // ahead of the camera.
  htarget = characterCamera->Object().LocalPosition().y + (way.y < 0 ? step : -step);
}

void UI_CharacterRotate::Pinch(const Touch& first, const Touch& second) {
  const float distance = glm::distance(first.position, second.position);
  const bool begins = second.phase == TouchPhase::Began;
  if (begins) initTouchDist = distance;
  const float z = characterCamera->Object().LocalPosition().z;
  // The anchors are renewed after each step, so a finger has to move more than 10 pixels again
  // before the next one.
  const bool moves = HasLeft(first, firstTouches[0]) || HasLeft(second, firstTouches[1]);
  if (!begins && !moves) return;
  if (!begins && distance > initTouchDist && z < maxZ) ztarget = z + step;
  if (!begins && distance < initTouchDist && z > BasicCameraPosition.z) ztarget = z - step;
  firstTouches = {first.position, second.position};
}

void UI_CharacterRotate::MoveCamera() {
  SceneObject& eye = characterCamera->Object();
  const Vec3& home = BasicCameraPosition;
  // At 50 frames a second, each frame covers a tenth of the distance. The limit of 1 keeps a frame
  // longer than 0.2 seconds from overshooting the target.
  const float way = std::min(Time().delta * following, 1.0f);
  // BasicCameraPosition.z has to be less than maxZ. Otherwise clamp gets a reversed range, or the
  // division for nearness is by zero.
  ztarget = std::clamp(ztarget, home.z, maxZ);
  const float z = glm::mix(eye.LocalPosition().z, ztarget, way);
  const float nearness = (z - home.z) / (maxZ - home.z);
  // The height limits depend on the new z, so z comes first. With the default values, z = -2.865
  // is halfway: nearness is 0.5, y may lie between 0.5 and 1, and x becomes 0.61.
  const float lowest = glm::mix(home.y, minY, nearness), highest = glm::mix(home.y, maxY, nearness);
  htarget = std::clamp(htarget, lowest, highest);
  // Clamped again, because the limits close in as the camera moves away.
  const float y = std::clamp(glm::mix(eye.LocalPosition().y, htarget, way), lowest, highest);
  eye.SetLocalPosition({glm::mix(home.x, minX, nearness), y, z});
}
