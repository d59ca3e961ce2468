#pragma once
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

// Rows from top to bottom, with four bytes for each pixel: red, green, blue, alpha.
struct Bitmap {
  Bitmap() = default;
  Bitmap(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height * 4) {}

  std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * width + x) * 4]; }
  const std::uint8_t* At(int x, int y) const { return &pixels[(std::size_t(y) * width + x) * 4]; }

  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> pixels;
};

// Reads PNG and JPEG files. Returns `nullopt` and logs an error if the file is missing or damaged.
std::optional<Bitmap> LoadBitmap(const std::filesystem::path& file);
// Reads a picture from the bytes of a file, such as a downloaded one.
std::optional<Bitmap> DecodeBitmap(std::span<const std::uint8_t> bytes);
// Returns the bytes of a PNG file. Returns `nullopt` and logs an error if the picture is empty.
std::optional<std::vector<std::uint8_t>> EncodeBitmap(const Bitmap& picture);
// Writes a PNG file. Returns false and logs an error if that fails.
bool SaveBitmap(const Bitmap& picture, const std::filesystem::path& file);
