#pragma once
#include "engine/scene/object.h"

// The first of the candidates that lie nearest to the point, if they are closer than `within`. `objectOf`
// gives a candidate's object, or none for one that doesn't count.
template <class Candidates, class ObjectOf>
Ref<SceneObject> Nearest(const Vec3& point, float within, const Candidates& candidates,
                         const ObjectOf& objectOf) {
  Ref<SceneObject> nearest;
  for (const auto& candidate : candidates) {
    const Ref<SceneObject> object = objectOf(candidate);
    const float distance = object ? glm::distance(point, object->Position()) : within;
    if (distance >= within) continue;
    within = distance;
    nearest = object;
  }
  return nearest;
}
