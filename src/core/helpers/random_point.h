/*
 * Draws points from the surrounding cube until one is inside the sphere, which spreads them
 * evenly; about two draws are needed on average.
 */
#pragma once
#include "engine/base/game_time.h"
#include "engine/base/math.h"

inline Vec3 RandomInUnitSphere() {
  while (true) {
    const Vec3 point{Random(-1.0f, 1.0f), Random(-1.0f, 1.0f), Random(-1.0f, 1.0f)};
    if (glm::dot(point, point) <= 1) return point;
  }
}
