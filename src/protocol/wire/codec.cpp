/*
 * Turns layouts into bytes and back. ByteReader gets all its input through Take, which checks the
 * bounds and moves the position; ByteWriter appends to its vector. The first error sets a flag
 * that stops later fields, so callers must check Failed at the end. Compressed fields pass through
 * a nested codec whose failure is handed to the outer one.
 */
#include "protocol/wire/codec.h"

#include <algorithm>
#include <cmath>

#include "engine/base/compression.h"
#include "engine/base/unicode.h"

namespace {

// Far larger than the largest catalogue, but small enough to allocate when a damaged message asks for more.
constexpr std::size_t MostInflated = 8 << 20;

std::string_view UntilNul(std::string_view text) {
  return text.substr(0, text.find('\0'));
}

} // namespace

void Codec::SkipTextPadding(const std::string& text, std::size_t units) {
  const std::size_t used = ToUtf16(UntilNul(text)).size();
  if (used > units) return Fail();
  // Two bytes per unit: "abc" in a reserve of 10 units leaves 7 units, so 14 bytes are skipped.
  Skip((units - used) * 2);
}

std::span<const std::uint8_t> ByteReader::Take(std::size_t bytes) {
  if (Failed()) return {};
  // Subtracting instead of adding position and bytes keeps a huge size from wrapping around and
  // passing the check.
  if (position > message.size() || bytes > message.size() - position) {
    Fail();
    return {};
  }
  position += bytes;
  return message.subspan(position - bytes, bytes);
}

void ByteReader::Number(void* value, std::size_t width) {
  const auto bytes = Take(width);
  // After a failed Take the value keeps what it held before.
  if (!bytes.empty()) std::memcpy(value, bytes.data(), width);
}

void ByteReader::Real(float& value) {
  constexpr float largest = 1e8f;
  Number(&value, sizeof value);
  value = std::isnan(value) ? 0 : std::clamp(value, -largest, largest);
}

void ByteReader::Units(std::string& text, std::size_t fixedBytes, bool) {
  std::size_t size = fixedBytes;
  if (fixedBytes == 0) {
    std::uint16_t count = 0;
    Number(&count, sizeof count);
    size = std::size_t{count} * 2;
  }
  const auto bytes = Take(size);
  std::u16string units(bytes.size() / 2, u'\0');
  if (!units.empty()) std::memcpy(units.data(), bytes.data(), units.size() * 2);
  // Without a NUL, find returns npos and min keeps the full length.
  units.resize(std::min(units.size(), units.find(u'\0')));
  text = ToUtf8(units);
}

void ByteReader::FixedUtf8(std::string& text, std::size_t size) {
  const auto bytes = Take(size);
  text = UntilNul({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void ByteReader::Compressed(const std::function<void(Codec&)>& fields) {
  const auto stream = Take(message.size() - std::min(position, message.size()));
  if (Failed()) return;
  const auto bytes = Inflate(stream, MostInflated);
  if (!bytes) return Fail();
  ByteReader inner(*bytes);
  // The nested layout may depend on the server mode, so it must be set before fields runs.
  inner.servermode = servermode;
  fields(inner);
  if (inner.Failed()) Fail();
}

void ByteWriter::Number(void* value, std::size_t width) {
  if (Failed()) return;
  const auto* first = static_cast<const std::uint8_t*>(value);
  bytes.insert(bytes.end(), first, first + width);
}

void ByteWriter::Units(std::string& text, std::size_t fixedBytes, bool terminated) {
  std::u16string units = ToUtf16(UntilNul(text));
  // The NUL is added before counting: "ab" is sent as count 3 and 6 bytes of units.
  if (terminated) units += u'\0';
  if (fixedBytes != 0) {
    if (units.size() * 2 > fixedBytes) return Fail();
    units.resize(fixedBytes / 2);
  } else {
    if (units.size() > 0xFFFF) return Fail();
    auto count = static_cast<std::uint16_t>(units.size());
    Number(&count, sizeof count);
  }
  Number(units.data(), units.size() * 2);
  // Units fill only an even number of bytes, so a field of 15 bytes gets 7 units and one zero
  // byte.
  if (fixedBytes % 2 != 0) Skip(1);
}

void ByteWriter::FixedUtf8(std::string& text, std::size_t size) {
  std::string field(UntilNul(text));
  if (field.size() > size) return Fail();
  field.resize(size);
  Number(field.data(), size);
}

void ByteWriter::Compressed(const std::function<void(Codec&)>& fields) {
  if (Failed()) return;
  ByteWriter inner;
  inner.servermode = servermode;
  fields(inner);
  if (inner.Failed()) return Fail();
  const auto stream = Deflate(inner.bytes);
  bytes.insert(bytes.end(), stream.begin(), stream.end());
}
