#pragma once
#include "engine/scene/assets.h"
#include "engine/scene/object.h"

// Returns a copy of the template at that path, or null if there is none.
inline Ref<SceneObject> CopyOf(std::string_view path) {
  const auto original = LoadTemplate(path);
  return original ? original->Copy() : nullptr;
}
