#pragma once
#include <string>

#include "engine/scene/object.h"

// An object that is shown, by its path from anywhere in the scene. Copies answer to the name of their
// template.
Ref<SceneObject> FindShown(std::string_view path);

// Where a finger reaches an object: the middle of the first touch area on it or below.
struct TapTarget {
  explicit TapTarget(std::string_view path);

  Vec2 pixel;
  std::string problem; // why no touch reaches it there; empty when all is well
};
