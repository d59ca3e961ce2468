#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

// Compresses data as a zlib stream: a two-byte header, the deflated data and a checksum.
std::vector<std::uint8_t> Deflate(std::span<const std::uint8_t> bytes);
// Compresses data as a gzip file.
std::vector<std::uint8_t> Gzip(std::span<const std::uint8_t> bytes);

// Reads both formats. Returns `nullopt` if the stream is damaged, incomplete, or contains more than `most`
// bytes. Ignores data after the end of the stream.
std::optional<std::vector<std::uint8_t>> Inflate(std::span<const std::uint8_t> stream, std::size_t most);
