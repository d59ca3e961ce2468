#pragma once
#include "engine/scene/object.h"

// Turns its object towards the camera, about one axis or all.
class Billboard1 : public Component {
 public:
  NAMED_MEMBER_ENUM(eAxis, int, X, Y, Z, XYZ)

  static void Describe(Kind<Billboard1>& kind);
  void OnStart() override;
  void OnFrame() override;

  Ref<SceneObject> target_camera;
  eAxis axis = eAxis::X;

 private:
  Quat prev_look = noRotation;
};
