#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"

// What a camera can see, and how large it looks.
class ViewVolume {
 public:
  // Without a camera all is seen, and large.
  ViewVolume() = default;
  ViewVolume(const Mat4& viewProjection, float pixelsHigh);

  // None without perspective.
  const std::optional<Vec3>& Eye() const { return eye; }
  // Whether a ball reaches in between the four sides of the view, and is large enough for a pixel.
  bool Sees(const Vec3& middle, float radius) const;
  // Whether the camera stands within a block that is 1 wide, high and deep before it is placed, or so near
  // that its front is cut off.
  bool StandsIn(const Mat4& place) const;
  // Of a metre, where the ball comes nearest to the camera. None within the ball.
  float PixelsPerMetre(const Vec3& middle, float radius) const;

 private:
  static constexpr float reach = 0.25f; // metres before the camera that may be cut off

  // Distances to the sides, above 0 within.
  std::array<Vec4, 4> sides{};
  std::optional<Vec3> eye;
  Vec4 depth{0, 0, 0, 1};
  float pixels = 1e9f; // of a metre at depth 1
};
