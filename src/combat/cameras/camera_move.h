#pragma once
#include "engine/scene/object.h"

// Stands on the action camera's "Camera_Focus" and pulls the camera in front of walls.
class CameraMove : public Component {
 public:
  static void Describe(Kind<CameraMove>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Where "Camera_Pos" rests, and how this object is turned at first.
  Vec3 originCamPos{0, 0.11f, -4.62f}, originCamRot{-5.76f, 0, 0};
  bool isActivate = true;

 private:
  void Retreat();

  Ref<SceneObject> obj_pos; // Camera_Pos
};
