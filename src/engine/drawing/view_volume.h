#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"

// The space that a camera sees, and the size of objects on the screen.
class ViewVolume {
 public:
  // Without a camera, everything is visible and large.
  ViewVolume() = default;
  ViewVolume(const Mat4& viewProjection, float pixelsHigh);

  // Returns `nullopt` if the camera has no perspective.
  const std::optional<Vec3>& Eye() const { return eye; }
  // Returns true if a sphere is at least partly between the four sides of the view, and at
  // least one pixel large.
  bool Sees(const Vec3& middle, float radius) const;
  // Returns true if the camera is inside the block, or so near that the block's front is cut off. `place`
  // transforms a block of size 1.
  bool StandsIn(const Mat4& place) const;
  // Returns how many pixels a metre has at the sphere's nearest point to the camera. Returns a huge number if
  // the camera is inside the sphere.
  float PixelsPerMetre(const Vec3& middle, float radius) const;

 private:
  static constexpr float reach = 0.25f; // metres in front of the camera that may be cut off

  // Planes of the four sides. Distances to them are positive inside the view.
  std::array<Vec4, 4> sides{};
  std::optional<Vec3> eye;
  Vec4 depth{0, 0, 0, 1};
  float pixels = 1e9f; // pixels of a metre at depth 1
};
