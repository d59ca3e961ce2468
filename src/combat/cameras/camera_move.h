#pragma once
#include "engine/scene/object.h"

// Part of the action camera, on its object "Camera_Focus". Pulls the camera in front of walls.
class CameraMove : public Component {
 public:
  static void Describe(Kind<CameraMove>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Position of the object "Camera_Pos" if no wall is in the way, and initial rotation of this object.
  Vec3 originCamPos{0, 0.11f, -4.62f}, originCamRot{-5.76f, 0, 0};
  bool isActivate = true;

 private:
  void Retreat();

  Ref<SceneObject> cameraSpot; // object "Camera_Pos"
};
