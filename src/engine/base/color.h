#pragma once
#include "engine/base/math.h"

inline Color operator*(const Color& a, const Color& b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

inline Color WithAlpha(const Color& color, float alpha) {
  return {color.r, color.g, color.b, alpha};
}

// Hue in turns; saturation and value from 0 to 1.
Color FromHue(float hue, float saturation, float value);

// Channels from 0 to 255.
constexpr Color FromRgb(int red, int green, int blue) {
  return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255, 1};
}
