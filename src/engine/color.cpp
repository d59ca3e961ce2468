/*
 * Makes colours from hexadecimal digits, or from hue, saturation and value.
 */
#include "engine/color.h"

#include <charconv>

std::optional<Color> ParseColor(std::string_view digits) {
  if (digits.size() != 6 && digits.size() != 8) return std::nullopt;
  std::uint32_t value = 0;
  const char* end = digits.data() + digits.size();
  if (std::from_chars(digits.data(), end, value, 16).ptr != end) return std::nullopt;
  // Six digits carry no alpha, so FF8000 becomes FF8000FF: opaque, with red in the top byte as
  // with eight digits.
  if (digits.size() == 6) value = (value << 8) | 0xFF;
  const auto part = [value](int shift) { return static_cast<float>((value >> shift) & 0xFF) / 255.0f; };
  return Color{part(24), part(16), part(8), part(0)};
}

Color FromHue(float hue, float saturation, float value) {
  const auto channel = [&](float shift) {
    // At hue 0, red gets sixth 5, clamped to 0, and keeps `value`; green and blue clamp to 1 and
    // lose `saturation` of it.
    const float sixth = std::fmod(hue * 6 + shift, 6.0f);
    return value * (1 - saturation * glm::clamp(std::min(sixth, 4 - sixth), 0.0f, 1.0f));
  };
  return {channel(5), channel(3), channel(1), 1};
}
