#pragma once
#include <array>

#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/joystick.h"

// What the cameras that follow a hero have in common: two fingers zoom them, they shake, jolt at critical
// hits, and look aside while the chat is open.
class HeroCamera : public Component {
 public:
  // After all that moves heroes, agents too: a camera that is a frame behind makes its hero tremble.
  static constexpr int frameOrder = 2000;

  static void Describe(Kind<HeroCamera>& kind) { kind.Order(frameOrder); }
  // The one that shows this scene: the action camera, the follow camera or that of the lobby; none without a
  // hero to follow.
  static Ref<HeroCamera> Current();

  virtual void SetCameraTarget(const Ref<SceneObject>& target) = 0;
  // Follows another hero from the same side.
  void SetCameraChangeAvatar(const Ref<SceneObject>& target) { avatarT = target; }
  virtual Ref<Camera> GetMainCamera() { return _camera; }
  // The field of view that it eases to, in degrees.
  virtual void SetCameraView(float fov) { vtarget = fov; }
  void SetChatMovePos(bool isOpened) { isOpenChat = isOpened; }
  bool IsOpenChat() const { return isOpenChat; }
  // Lets go of the stick that moves the hero.
  void JoysticReset();
  static Ref<Joystick> FindJoystick();

  virtual void HighlightZoom(bool zoomIn) = 0;
  // For so many frames; the power is in metres.
  void OnShake(int frames, float power, bool onlyUpDown);
  Routine Shake(int frames, float power, bool onlyUpDown);
  void OnSlowTimeShake() { OnShake(10, 0.02f, false); }
  void CriticalCamera();

  Ref<SceneObject> avatarT; // the hero
  Ref<Camera> _camera;
  bool isOpenChat = false;

 protected:
  // Without the settings a camera keeps its own bounds and view, and a high range.
  void TakeZoomBounds();
  float StoredFov() const;
  static bool StoredHDR();
  // Shows so much from now on.
  void StartView(float fov);
  // Lets fingers and the wheel zoom, and eases the view. False while nobody can zoom.
  bool PinchZoom();
  // No wider than usual.
  virtual void OnPinched(float /*fov*/) {}
  Vec3 GetChatMovePos() const;
  void PrepareCriticalMove();
  void ZoomOnHighlight(bool zoomIn);

  Ref<Joystick> _joystick; // of the HUD
  float vtarget = 0;
  float _minFOV = 18, _maxFOV = 60, _baseFOV = 35, _preFov = 0;
  float _timeSpeed = 5; // of easing the view
  float pinchSpeed = 10; // the same from when fingers zoom

 private:
  void ReadFingers();
  void ReadWheel();
  Routine EndCriticalCamera();
  Routine Highlight(bool zoomIn);

  std::array<Vec2, 2> FirstTouch{}; // where two fingers were when they last zoomed
  float initTouchDist = 0; // between them when the second one came
  bool isPinching = false; // since then, and no finger has moved the hero
  bool hasPinched = false; // and the view has changed
  Ref<Animator> cameraMoveAni;
  RoutineHandle criticalMove, highlight;
};
