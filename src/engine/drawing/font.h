#pragma once
#include <filesystem>
#include <memory>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/drawing/texture_pages.h"

// One letter, drawn at one size. Sizes are in pixels; y grows upward.
struct GlyphImage {
  TexturePart part;
  Vec2 offset; // from the pen position on the base line to the bottom left corner
  Vec2 size;
  bool isPicture = false; // the letter has its own colours
};

struct FontFile {
  std::filesystem::path path;
  int weight = 0; // which weight of a file with several ones, as a number of FreeType; 0: the file's own
};

// A font file. Without one, letters are boxes of average width, so that layouts still work.
class Font {
 public:
  // Uses the first file that can be read. If there is none, logs the name of the family.
  Font(std::string_view family, std::span<const FontFile> files);
  ~Font();

  bool HasFile() const;
  bool Has(char32_t letter) const;
  // Returns the distance from this letter to the next one, as a fraction of the font size.
  float Advance(char32_t letter);
  // Returns the letter, or only its outline if `outline` is above 0. Letters that only the picture font has
  // are taken from there, and have no outline.
  const GlyphImage& Image(char32_t letter, float pixels, float outline = 0);
  // Draws a few letters as one picture without a margin. Letters are white unless the font gives them
  // colours. Returns an empty picture if the font lacks one of them.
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

// Returns the font of all labels, with Latin, Korean and Chinese letters.
Font& InterfaceFont(bool bold = false);
// Returns the font with the coloured picture of a letter, such as a sword, a potion or an animal. The client
// ships the pictures that its assets name. Others, which players write in the chat, come from the machine's
// font.
Font& PictureFont(char32_t letter);
