#pragma once
#include "engine/base/math.h"
#include "protocol/hero/hero_records.h"

namespace practice {

// Returns the direction with length 1, or north if the two points are the same.
inline vector2 Heading(vector2 from, vector2 to) {
  const Vec2 way{to.x - from.x, to.z - from.z};
  const float length = glm::length(way);
  return length > 0 ? vector2{way.x / length, way.y / length} : vector2{0, 1};
}

inline vector2 Ahead(vector2 from, vector2 heading, float metres) {
  return {from.x + heading.x * metres, from.z + heading.z * metres};
}

} // namespace practice
