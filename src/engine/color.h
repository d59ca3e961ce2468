#pragma once
#include "engine/math.h"

inline Color operator*(const Color& a, const Color& b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

inline Color WithAlpha(const Color& color, float alpha) {
  return {color.r, color.g, color.b, alpha};
}

// Hue in turns, saturation and value from 0 to 1.
Color FromHue(float hue, float saturation, float value);
