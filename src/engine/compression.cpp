/*
 * Packs bytes into a zlib stream and unpacks such a stream, up to a size that the caller sets.
 */
#include "engine/compression.h"

#include <zlib.h>

#include <algorithm>
#include <new>

std::vector<std::uint8_t> Deflate(std::span<const std::uint8_t> bytes) {
  uLongf size = compressBound(bytes.size());
  std::vector<std::uint8_t> stream(size);
  if (compress(stream.data(), &size, bytes.data(), bytes.size()) != Z_OK) throw std::bad_alloc();
  stream.resize(size);
  return stream;
}

std::optional<std::vector<std::uint8_t>> Inflate(std::span<const std::uint8_t> stream, std::size_t most) {
  z_stream inflater{};
  if (inflateInit(&inflater) != Z_OK) throw std::bad_alloc();
  inflater.next_in = const_cast<Bytef*>(stream.data());
  inflater.avail_in = static_cast<uInt>(stream.size());

  std::vector<std::uint8_t> bytes;
  int result = Z_OK;
  while (result == Z_OK && bytes.size() <= most) {
    const std::size_t held = bytes.size();
    // The buffer doubles, but ends one byte above `most`, so that too long a result differs from
    // one that just fits. With 10000 it grows to 4096, 8192, 10001.
    bytes.resize(std::min(most + 1, std::max<std::size_t>(held * 2, 4096)));
    inflater.next_out = bytes.data() + held;
    inflater.avail_out = static_cast<uInt>(bytes.size() - held);
    result = inflate(&inflater, Z_NO_FLUSH);
    bytes.resize(bytes.size() - inflater.avail_out);
  }
  inflateEnd(&inflater);
  // A stream that is cut short runs out of input without reaching Z_STREAM_END, so its partial
  // bytes are dropped.
  if (result != Z_STREAM_END || bytes.size() > most) return std::nullopt;
  return bytes;
}
