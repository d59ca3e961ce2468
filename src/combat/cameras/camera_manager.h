#pragma once
#include "combat/cameras/offset_camera.h"

// The camera that follows the hero in fields and stages unless the player has chosen the action camera.
class CameraManager : public OffsetCamera {
 public:
  static inline Ref<CameraManager> instance; // camera of the newest scene

  static void Describe(Kind<CameraManager>& kind);
  CameraManager() { pinchSpeed = 5; }
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  void SetCameraTarget(const Ref<SceneObject>& target) override;
  // Follows another hero of the team, who has taken over.
  void Swap(const Ref<SceneObject>& character);
  void LookAtAvatarT();
  void HighlightZoom(bool zoomIn) override;

  // Camera moves for a hero who enters the fight: look from below, look from above, and circle around him
  // while the game is paused. SwapEventFinish returns to the normal view.
  void SwapEventCameraUp(const Ref<SceneObject>& character);
  void SwapEventCameraDown(const Ref<SceneObject>& /*character*/);
  void SwapEventCameraRotation(const Ref<SceneObject>& character);
  void SwapEventFinish(const Ref<SceneObject>& character);

  float defaultZoomPower = 0; // metres by which the camera is moved forward
  Vec3 distanceBetweenCamAndStartPos = usualOffset;

 private:
  enum class SwapMove { None, Up, Down, Rotation };
  void BeginSwapMove(SwapMove move);
  void RunSwapMove();
  void Circle();

  // Position relative to the hero; set here, because it may be needed before OnStart.
  Vec3 startPoint = usualOffset;
  bool canZoom = false; // the player can zoom
  SwapMove swapMove = SwapMove::None;
  float accumulateTime = 0; // seconds since the present move began
  Quat originRot = noRotation;
  Vec3 rotationTargetPos{0};
};
