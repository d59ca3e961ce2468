#pragma once
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

// Rows from the top, four bytes a pixel: red, green, blue, alpha.
struct Bitmap {
  Bitmap() = default;
  Bitmap(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height * 4) {}

  std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * width + x) * 4]; }
  const std::uint8_t* At(int x, int y) const { return &pixels[(std::size_t(y) * width + x) * 4]; }

  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> pixels;
};

// PNG and JPEG. None, with a logged error, when the file is missing or damaged.
std::optional<Bitmap> LoadBitmap(const std::filesystem::path& file);
// The same for a file's bytes, as downloaded.
std::optional<Bitmap> DecodeBitmap(std::span<const std::uint8_t> bytes);
// As the bytes of a PNG file; none, with a logged error, when there is no picture.
std::optional<std::vector<std::uint8_t>> EncodeBitmap(const Bitmap& picture);
// As PNG; false, with a logged error, when the file can't be written.
bool SaveBitmap(const Bitmap& picture, const std::filesystem::path& file);
