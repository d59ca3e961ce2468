#include "engine/base/color.h"

#include <algorithm>

Color FromHue(float hue, float saturation, float value) {
  const auto channel = [&](float shift) {
    const float sixth = std::fmod(hue * 6 + shift, 6.0f);
    return value * (1 - saturation * glm::clamp(std::min(sixth, 4 - sixth), 0.0f, 1.0f));
  };
  return {channel(5), channel(3), channel(1), 1};
}
