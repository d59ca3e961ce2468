#pragma once
#include <array>

#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/joystick.h"

// Base of the cameras that follow a hero. They zoom with two fingers, shake, jolt at critical hits, and move
// aside while the chat is open.
class HeroCamera : public Component {
 public:
  // Cameras run after everything that moves heroes, including agents. A camera that is one frame behind
  // makes its hero tremble.
  static constexpr int frameOrder = 2000;

  static void Describe(Kind<HeroCamera>& kind) { kind.Order(frameOrder); }
  // Returns the camera that shows this scene: the action camera, the follow camera or the lobby's. Returns
  // null if no camera follows a hero.
  static Ref<HeroCamera> Current();

  virtual void SetCameraTarget(const Ref<SceneObject>& target) = 0;
  // Follows another hero, and keeps the direction of view.
  void SetCameraChangeAvatar(const Ref<SceneObject>& target) { avatarT = target; }
  virtual Ref<Camera> GetMainCamera() { return _camera; }
  // Sets the field of view to which the camera zooms smoothly, in degrees.
  virtual void SetCameraView(float fov) { vtarget = fov; }
  void SetChatMovePos(bool isOpened) { isOpenChat = isOpened; }
  bool IsOpenChat() const { return isOpenChat; }
  // Releases the joystick that moves the hero.
  void JoysticReset();
  static Ref<Joystick> FindJoystick();

  virtual void HighlightZoom(bool zoomIn) = 0;
  // Shakes the camera for that many frames. `power` is the greatest offset in metres.
  void OnShake(int frames, float power, bool onlyUpDown);
  Routine Shake(int frames, float power, bool onlyUpDown);
  void OnSlowTimeShake() { OnShake(10, 0.02f, false); }
  void CriticalCamera();

  Ref<SceneObject> avatarT; // hero whom the camera follows
  Ref<Camera> _camera;
  bool isOpenChat = false;

 protected:
  // Read the player's camera settings. Without settings, a camera keeps its own limits and field of view, and
  // a high range of brightness.
  void TakeZoomBounds();
  float StoredFov() const;
  static bool StoredHDR();
  // Sets the camera's normal field of view, without zooming to it smoothly.
  void StartView(float fov);
  // Lets fingers and the mouse wheel zoom, and zooms smoothly. Returns false if nobody can zoom now.
  bool PinchZoom();
  // Called when the player zooms to the normal field of view or nearer.
  virtual void OnPinched(float /*fov*/) {}
  Vec3 GetChatMovePos() const;
  void PrepareCriticalMove();
  void ZoomOnHighlight(bool zoomIn);

  Ref<Joystick> joystick; // joystick of the HUD
  float vtarget = 0;
  float minFOV = 18, maxFOV = 60, baseFOV = 35, preFov = 0;
  float timeSpeed = 5; // speed of smooth zooming
  float pinchSpeed = 10; // speed of smooth zooming once the player has used fingers or the wheel

 private:
  void ReadFingers();
  void ReadWheel();
  Routine EndCriticalCamera();
  Routine Highlight(bool zoomIn);

  std::array<Vec2, 2> firstTouches{}; // positions of the two fingers at their last zoom step
  float initTouchDist = 0; // distance between the fingers when the second one touched the screen
  bool isPinching = false; // two fingers zoom; false if one of them moves the hero
  bool hasPinched = false; // the present pinch has changed the field of view
  Ref<Animator> cameraMoveAni;
  RoutineHandle criticalMove, highlight;
};
