#pragma once
#include "engine/base/math.h"

// A curve between two points. The handles say how it leaves the start and where it comes from to the end,
// each as seen from its point.
class Bezier {
 public:
  Bezier() = default;
  Bezier(const Vec3& start, const Vec3& startHandle, const Vec3& endHandle, const Vec3& end)
      : p0(start), p1(startHandle), p2(endHandle), p3(end) {}

  // From 0 to 1; it goes on beyond.
  Vec3 GetPointAtTime(float t) const {
    const Vec3 leaving = p0 + p1, arriving = p3 + p2;
    const float left = 1 - t;
    return p0 * (left * left * left) + leaving * (3 * left * left * t) + arriving * (3 * left * t * t) +
           p3 * (t * t * t);
  }
  void SetTargetPos(const Vec3& end) { p3 = end; }

  Vec3 p0{0}, p1{0}, p2{0}, p3{0};
};
