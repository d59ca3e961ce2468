#pragma once
#include <filesystem>
#include <memory>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/drawing/texture_pages.h"

// One letter, drawn at one size. Sizes are in pixels, y upwards.
struct GlyphImage {
  TexturePart part;
  Vec2 offset; // from the pen on the base line to the bottom left corner
  Vec2 size;
  bool isPicture = false; // has colours of its own
};

// A font file. Without one, letters are boxes of a usual width, so that everything still has its place.
class Font {
 public:
  // Takes the first file that can be read. The log names the family if none can.
  Font(std::string_view family, std::span<const std::filesystem::path> files);
  ~Font();

  bool HasFile() const;
  bool Has(char32_t letter) const;
  // How far the pen moves on, in parts of the font size.
  float Advance(char32_t letter);
  // The outline lies around the letter; 0 gives the letter itself. What only the picture font has comes from
  // there, without an outline.
  const GlyphImage& Image(char32_t letter, float pixels, float outline = 0);
  // A few letters as one picture with no room around them: white, or in their own colours if the font has
  // such. Empty when the font lacks one of them.
  Bitmap Sign(std::u32string_view letters);

 private:
  struct Face;
  GlyphImage Draw(char32_t letter, float pixels, float outline);
  GlyphImage Store(const Bitmap& picture, Vec2 offset);

  std::unique_ptr<Face> face;
  std::vector<float> advances;
  std::unordered_map<std::uint64_t, GlyphImage> images;
  TexturePages pages;
};

// The fonts of all labels: Latin, Korean and Chinese.
Font& InterfaceFont(bool bold = false);
// Swords, potions, beasts and the like, in colour.
Font& PictureFont();
