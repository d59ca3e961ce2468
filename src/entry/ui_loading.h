/*
 * Stores the target scene's name and type in static variables before it calls LoadScene, so that
 * code run by the load finds them set.
 */
#pragma once
#include <string>

#include "core/scene_type.h"
#include "engine/component.h"
#include "engine/scene.h"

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
