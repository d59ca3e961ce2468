#pragma once
#include "combat/cameras/offset_camera.h"

// The follow camera of fields and stages, where the action camera doesn't serve.
class CameraManager : public OffsetCamera {
 public:
  static inline Ref<CameraManager> instance; // of the newest scene

  static void Describe(Kind<CameraManager>& kind);
  CameraManager() { pinchSpeed = 5; }
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  void SetCameraTarget(const Ref<SceneObject>& target) override;
  // Another hero of the team plays on.
  void Swap(const Ref<SceneObject>& character);
  void LookAtAvatarT();
  void HighlightZoom(bool zoomIn) override;

  // Shows off a hero who comes into play: from below, from above, then all around while the game stands
  // still.
  void SwapEventCameraUp(const Ref<SceneObject>& character);
  void SwapEventCameraDown(const Ref<SceneObject>& character);
  void SwapEventCameraRotation(const Ref<SceneObject>& character);
  void SwapEventFinish(const Ref<SceneObject>& character);

  float defaultZoomPower = 0; // metres ahead
  Vec3 distanceBetweenCamAndStartPos = usualOffset;

 private:
  enum class SwapMove { None, Up, Down, Rotation };
  void BeginSwapMove(SwapMove move);
  void RunSwapMove();
  void Circle();

  Vec3 startPoint = usualOffset; // where it is, seen from the hero; a field may bind him before the start
  bool IsSingle = false; // the player can zoom
  SwapMove swapMove = SwapMove::None;
  float accumulateTime = 0; // of that move
  Quat originRot = noRotation;
  Vec3 rotationTargetPos{0};
};
