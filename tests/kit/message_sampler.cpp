/*
 * Fills fields from one running counter, so neighbouring values differ and a swapped or skipped
 * field shows up.
 */
#include "kit/message_sampler.h"

void MessageSampler::Number(void* value, std::size_t width) {
  auto* bytes = static_cast<std::uint8_t*>(value);
  // Never 0, so that every byte is sent and no flag leaves out fields.
  for (std::size_t i = 0; i < width; ++i) bytes[i] = 1 + ++next % 100;
}

// Puts 2 into the lowest byte, which comes first on a little-endian machine.
void MessageSampler::Length(void* value, std::size_t width) {
  std::memset(value, 0, width);
  *static_cast<std::uint8_t*>(value) = 2;
}

std::string MessageSampler::Letters(std::size_t most) {
  std::string letters;
  for (std::size_t i = 0; i < std::min<std::size_t>(most, 2); ++i)
    letters += static_cast<char>('a' + ++next % 26);
  return letters;
}

// The Korean letter takes one unit of two bytes: 4 fixed bytes leave room for one more letter, 8
// for three, of which Letters() gives two.
void MessageSampler::Units(std::string& text, std::size_t fixedBytes, bool) {
  text = "가" + Letters(fixedBytes == 0 ? 2 : fixedBytes / 2 - 1);
}

void MessageSampler::FixedUtf8(std::string& text, std::size_t bytes) {
  text = Letters(bytes);
}
