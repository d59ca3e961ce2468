#pragma once
#include "engine/scene/object.h"

// Returns the candidate that is nearest to the point, if it is closer than `within`. If several are equally
// near, returns the first. `objectOf` returns a candidate's object, or null to skip the candidate.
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
