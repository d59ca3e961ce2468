#include "kit/message_sampler.h"

void MessageSampler::Number(void* value, std::size_t width) {
  std::memset(value, 0, width);
  // The low bytes only, so that no real number becomes one that differs from itself.
  const std::uint16_t sample = static_cast<std::uint16_t>(++next * 251);
  if (width == 1) {
    *static_cast<std::uint8_t*>(value) = next % 2;
  } else {
    std::memcpy(value, &sample, 2);
  }
}

void MessageSampler::Length(void* value, std::size_t width) {
  std::memset(value, 0, width);
  *static_cast<std::uint8_t*>(value) = 2;
}

std::string MessageSampler::Letters(std::size_t most) {
  std::string letters;
  for (std::size_t i = 0; i < std::min<std::size_t>(most, 3); ++i)
    letters += static_cast<char>('a' + ++next % 26);
  return letters;
}

void MessageSampler::Units(std::string& text, std::size_t fixedBytes, bool) {
  text = Letters(fixedBytes == 0 ? 3 : fixedBytes / 2);
}

void MessageSampler::FixedUtf8(std::string& text, std::size_t bytes) {
  text = Letters(bytes);
}
