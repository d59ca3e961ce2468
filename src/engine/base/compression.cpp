#include "engine/base/compression.h"

#include <zlib.h>

#include <algorithm>
#include <new>

namespace {

// Values that zlib expects to be added to the window's size. They select the format of the stream.
constexpr int gzipForm = 16;
constexpr int eitherForm = 32;

std::vector<std::uint8_t> Compress(std::span<const std::uint8_t> bytes, int form) {
  z_stream deflater{};
  if (deflateInit2(&deflater, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + form, 8, Z_DEFAULT_STRATEGY) !=
      Z_OK)
    throw std::bad_alloc();
  std::vector<std::uint8_t> stream(deflateBound(&deflater, bytes.size()));
  deflater.next_in = const_cast<Bytef*>(bytes.data());
  deflater.avail_in = static_cast<uInt>(bytes.size());
  deflater.next_out = stream.data();
  deflater.avail_out = static_cast<uInt>(stream.size());
  deflate(&deflater, Z_FINISH);
  stream.resize(deflater.total_out);
  deflateEnd(&deflater);
  return stream;
}

} // namespace

std::vector<std::uint8_t> Deflate(std::span<const std::uint8_t> bytes) {
  return Compress(bytes, 0);
}

std::vector<std::uint8_t> Gzip(std::span<const std::uint8_t> bytes) {
  return Compress(bytes, gzipForm);
}

std::optional<std::vector<std::uint8_t>> Inflate(std::span<const std::uint8_t> stream, std::size_t most) {
  z_stream inflater{};
  if (inflateInit2(&inflater, MAX_WBITS + eitherForm) != Z_OK) throw std::bad_alloc();
  inflater.next_in = const_cast<Bytef*>(stream.data());
  inflater.avail_in = static_cast<uInt>(stream.size());

  std::vector<std::uint8_t> bytes;
  int result = Z_OK;
  while (result == Z_OK && bytes.size() <= most) {
    const std::size_t held = bytes.size();
    bytes.resize(std::min(most + 1, std::max<std::size_t>(held * 2, 4096)));
    inflater.next_out = bytes.data() + held;
    inflater.avail_out = static_cast<uInt>(bytes.size() - held);
    result = inflate(&inflater, Z_NO_FLUSH);
    bytes.resize(bytes.size() - inflater.avail_out);
  }
  inflateEnd(&inflater);
  if (result != Z_STREAM_END || bytes.size() > most) return std::nullopt;
  return bytes;
}
