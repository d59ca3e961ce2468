#pragma once
#include <string>

#include "core/helpers/scene_type.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"

// The loading screen between two scenes.
class UI_Loading : public Component {
 public:
  static void LoadLevel(std::string scene, E_SceneType type) {
    nextSceneName = std::move(scene);
    nextSceneType = type;
    LoadScene(nextSceneName);
  }

  static inline std::string nextSceneName;
  static inline E_SceneType nextSceneType = E_SceneType::NONE;
};
