#pragma once
#include "combat/cameras/offset_camera.h"

// Follows the hero in lobbies, and in towns that don't use the action camera. Keeps the distance and
// direction that it had from the hero at Init(). The player can't zoom in private and guild lobbies.
class Camera_Test : public OffsetCamera {
 public:
  static void Describe(Kind<Camera_Test>& kind);
  Camera_Test();
  void OnStart() override;
  void OnFrame() override;

  void Init(const Ref<SceneObject>& target);
  void SetCameraTarget(const Ref<SceneObject>& target) override { Init(target); }
  void HighlightZoom(bool isZoom) override;
  // Moves the camera to `target` while the hero is in a certain part of the lobby.
  void TargetViewEnter(Ref<SceneObject> target);
  void TargetViewExit() { isTargetView = false; }

  bool staticCameraPosition = false; // true: Init() first moves the camera to the distance below
  Vec3 distanceBetweenCamAndStartPos = usualOffset;

 private:
  Vec3 GetChatMovePos() const;
  Vec3 FindPlace() const;
  Routine ZoomStepwise(bool isZoom);

  Vec3 relativePos{0}; // from the hero to the camera
  Quat relativeRot = noRotation;
  bool isTargetView = false;
  Ref<SceneObject> targetView;
  bool isFieldLobby = false;
  RoutineHandle zooming;
};
