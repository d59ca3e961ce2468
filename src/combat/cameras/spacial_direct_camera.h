#pragma once
#include <cstdint>

#include "engine/scene/object.h"

enum class SpecialCameraType : std::int32_t { SKILL, BOSS, VICTORY };

// The camera for a cinematic: a hero's special skill, the entrance of a boss, or a victory. The object's
// animation moves a second camera, which shows the scene until the cinematic ends.
class SpacialDirectCamera : public Component {
 public:
  static void Describe(Kind<SpacialDirectCamera>& kind);

  void InitCamera(SpecialCameraType type);
  void ShowCamera() { Show(true); }
  void EndCamera() { Show(false); }

  Ref<SceneObject> spacialCamera; // only active during the cinematic
  Ref<SceneObject> cameraParent;

 private:
  void Show(bool show);
};
