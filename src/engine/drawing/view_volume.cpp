/*
 * Derives the side planes, the eye and the pixel scale from a camera's matrix, and answers from
 * them which spheres are visible and how large they appear.
 */
#include "engine/drawing/view_volume.h"

#include <algorithm>
#include <glm/gtc/matrix_access.hpp>
#include <limits>

namespace {

// A normal of length 1 makes the dot product a distance, which Sees compares with a radius.
Vec4 Plane(const Vec4& row) {
  return row / glm::length(Vec3(row));
}

} // namespace

ViewVolume::ViewVolume(const Mat4& viewProjection, float pixelsHigh)
    : depth(glm::row(viewProjection, 3)),
      pixels(glm::length(Vec3(glm::row(viewProjection, 1))) * pixelsHigh / 2) {
  // The eye is the point that the matrix maps to x = y = w = 0. Without perspective, w is constant
  // and there is no such point.
  if (Vec3(depth) != Vec3(0)) {
    const Vec4 found = glm::inverse(viewProjection) * Vec4(0, 0, 1, 0);
    eye = Vec3(found) / found.w;
  }
  auto* side = sides.data();
  for (const int axis : {0, 1}) {
    for (const float sign : {-1.0f, 1.0f}) *side++ = Plane(depth + sign * glm::row(viewProjection, axis));
  }
}

bool ViewVolume::Sees(const Vec3& middle, float radius) const {
  const auto reachesIn = [&](const Vec4& side) { return glm::dot(side, Vec4(middle, 1)) >= -radius; };
  return std::ranges::all_of(sides, reachesIn) && 2 * radius * PixelsPerMetre(middle, radius) >= 1;
}

bool ViewVolume::StandsIn(const Mat4& place) const {
  if (!eye) return false;
  const Vec3 local = glm::inverse(glm::mat3(place)) * (*eye - Vec3(place[3]));
  for (int axis = 0; axis < 3; ++axis) {
    // The block reaches 0.5 from its middle in its own units. On an axis scaled to 2 metres,
    // `reach` adds 0.125.
    if (std::abs(local[axis]) > 0.5f + reach / glm::length(Vec3(place[axis]))) return false;
  }
  return true;
}

float ViewVolume::PixelsPerMetre(const Vec3& middle, float radius) const {
  const float nearest = glm::dot(depth, Vec4(middle, 1)) - radius * glm::length(Vec3(depth));
  return nearest > 0 ? pixels / nearest : std::numeric_limits<float>::max();
}
