#pragma once
#include "engine/scene/assets.h"
#include "engine/scene/object.h"

// Of the template at that path; none when there isn't any.
inline Ref<SceneObject> CopyOf(std::string_view path) {
  const auto original = LoadTemplate(path);
  return original ? original->Copy() : nullptr;
}
