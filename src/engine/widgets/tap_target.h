#pragma once
#include <string>

#include "engine/scene/object.h"

// Finds a visible object by a path that may start anywhere in the scene. Ignores the suffix "(Clone)" in the
// names of copies.
Ref<SceneObject> FindShown(std::string_view path);

// The point where a finger can touch an object: the middle of the first touch area on it or below it.
struct TapTarget {
  explicit TapTarget(std::string_view path);

  Vec2 pixel;
  std::string problem; // reason why a touch can't reach the object there; empty if it can
};
