#pragma once
#include "engine/base/math.h"

// A curve between two points. Each handle is relative to its point. The first gives the direction at the
// start, the second the direction from which the curve reaches the end.
class Bezier {
 public:
  Bezier() = default;
  Bezier(const Vec3& start, const Vec3& startHandle, const Vec3& endHandle, const Vec3& end)
      : p0(start), p1(startHandle), p2(endHandle), p3(end) {}

  // `t` is 0 at the start and 1 at the end. The curve continues beyond both.
  Vec3 GetPointAtTime(float t) const {
    const Vec3 leaving = p0 + p1, arriving = p3 + p2;
    const float left = 1 - t;
    return p0 * (left * left * left) + leaving * (3 * left * left * t) + arriving * (3 * left * t * t) +
           p3 * (t * t * t);
  }
  void SetTargetPos(const Vec3& end) { p3 = end; }

  Vec3 p0{0}, p1{0}, p2{0}, p3{0};
};
