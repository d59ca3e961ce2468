#pragma once
#include <cstdint>

#include "engine/scene/object.h"

enum class SpecialCameraType : std::int32_t { SKILL, BOSS, VICTORY };

// The camera of a cut: a hero's special skill, the entrance of a boss, a victory. The object that it is on
// moves a root camera, which shows the scene as long as the cut lasts.
class SpacialDirectCamera : public Component {
 public:
  static void Describe(Kind<SpacialDirectCamera>& kind);

  void InitCamera(SpecialCameraType type);
  void ShowCamera() { Show(true); }
  void EndCamera() { Show(false); }

  Ref<SceneObject> spacialCamera; // is there only in a cut
  Ref<SceneObject> cameraParent;

 private:
  void Show(bool show);
};
