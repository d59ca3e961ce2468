#pragma once
#include <string_view>

#include "core/scene_type.h"

// Where the player is, and the shape of the world there.
class GlobalUtil {
 public:
  // Of the scene that plays when no other is named; NONE for one that the tables don't know.
  static E_SceneType GetApplicationLoaded_SceneType(std::string_view /*name*/ = {}) {
    return E_SceneType::NONE;
  }
};
