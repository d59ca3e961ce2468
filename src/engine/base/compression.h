#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

// A zlib stream: a two-byte header, deflated data, a checksum.
std::vector<std::uint8_t> Deflate(std::span<const std::uint8_t> bytes);
// The same data in the form of a gzip file.
std::vector<std::uint8_t> Gzip(std::span<const std::uint8_t> bytes);

// Reads both forms. None when the stream is damaged, ends early or holds more than `most` bytes. What follows
// the stream is ignored.
std::optional<std::vector<std::uint8_t>> Inflate(std::span<const std::uint8_t> stream, std::size_t most);
