#pragma once
#include <algorithm>
#include <array>

#include "engine/base/math.h"

// x and y are the bottom left corner; y grows upward.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  // Clockwise from the bottom left.
  std::array<Vec2, 4> Corners() const { return {{{x, y}, {x, Top()}, {Right(), Top()}, {Right(), y}}}; }
  bool Contains(Vec2 point) const {
    return point.x >= x && point.x < Right() && point.y >= y && point.y < Top();
  }
  bool operator==(const Rect&) const = default;
};

// Returns the common area. Its width or height is 0 if there is none.
inline Rect Intersection(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x),
          std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}

// Returns the smallest rectangle around the transformed one.
inline Rect Around(const Rect& rect, const Mat4& place) {
  Vec2 low(place * Vec4(rect.x, rect.y, 0, 1)), high = low;
  for (const Vec2& corner : rect.Corners()) {
    const Vec2 placed(place * Vec4(corner, 0, 1));
    low = glm::min(low, placed);
    high = glm::max(high, placed);
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}
