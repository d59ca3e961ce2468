#pragma once
#include "combat/cameras/offset_camera.h"

// The follow camera of lobbies, and of towns where the action camera doesn't serve. It keeps the place that
// it had beside the hero when it was bound to him. In private and guild lobbies nobody can zoom.
class Camera_Test : public OffsetCamera {
 public:
  static void Describe(Kind<Camera_Test>& kind);
  Camera_Test();
  void OnStart() override;
  void OnFrame() override;

  void Init(const Ref<SceneObject>& target);
  void SetCameraTarget(const Ref<SceneObject>& target) override { Init(target); }
  void HighlightZoom(bool isZoom) override;
  // A place to look from while the hero is in some part of the lobby.
  void TargetViewEnter(Ref<SceneObject> target);
  void TargetViewExit() { isTargetView = false; }

  bool staticCameraPosition = false; // or rather stands at this distance
  Vec3 distanceBetweenCamAndStartPos = usualOffset;

 private:
  Vec3 GetChatMovePos() const;
  Vec3 FindPlace() const;
  Routine ZoomStepwise(bool isZoom);

  Vec3 relativePos{0}; // to the hero
  Quat relativeRot = noRotation;
  bool isTargetView = false;
  Ref<SceneObject> targetView;
  bool IsFieldLobby = false;
  RoutineHandle zooming;
};
