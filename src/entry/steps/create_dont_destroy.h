#pragma once
#include "engine/scene/object.h"

// Makes what lives through all scenes.
class CreateDontDestroy {
 public:
  // The windows of towns and fields; none in single play.
  static inline Ref<SceneObject> joystick_mmo;
  static void Load_MMOUI();
  static void Destroy_MMOUI();
  static void ReloadPrefabs() {}
};
