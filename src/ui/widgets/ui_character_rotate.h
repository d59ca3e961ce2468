#pragma once
#include <array>

#include "engine/scene/component.h"

class Camera;
struct Touch;
template <class T>
class Kind;

// Lets the player turn a figure with a finger. If it has a camera, fingers move that too: up and down with
// one, nearer and farther with two or with the mouse wheel. The nearer the camera is, the farther it can go
// up and down. All positions are local ones of the camera.
class UI_CharacterRotate : public Component {
 public:
  static void Describe(Kind<UI_CharacterRotate>& kind);
  void OnPointerDown();
  void OnFrame() override;

  void ActiveRotate() { isRotating = true; }
  void DeactiveRotate() { isRotating = dragging = false; }
  // Moves the camera to its basic position, which is the farthest.
  void CharacterZoomInit(Ref<Camera> camera);
  void SetIsZoom(bool value) { isZoom = value; }

 private:
  void CharacterRotation();
  void CharacterZoom();
  void Lift(const Touch& touch);
  void Pinch(const Touch& first, const Touch& second);
  void MoveCamera();

  float rotationSpeed = 10; // degrees for each unit of a drag; a drag over the screen's height has 54 units
  float maxPressTime = 0.2f; // seconds that a press has to last before it turns the figure
  bool isRotating = false, dragging = false;
  float curPressTime = 0;

  Vec3 BasicCameraPosition{0.92f, 0.7f, -4.23f};
  float minX = 0.3f, minY = 0.3f, maxY = 1.3f, maxZ = -1.5f; // limits when the camera is nearest
  Ref<Camera> characterCamera;
  bool isZoom = false;
  float ztarget = 0, htarget = 0;
  std::array<Vec2, 2> firstTouches{};
  float initTouchDist = 0;
};
