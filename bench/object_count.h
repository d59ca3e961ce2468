#pragma once
#include <vector>

#include "engine/scene/object.h"

// Counts an object and all objects below it.
inline std::size_t CountObjects(const std::vector<Ref<SceneObject>>& objects) {
  std::size_t count = objects.size();
  for (const auto& object : objects) count += CountObjects(object->Children());
  return count;
}
