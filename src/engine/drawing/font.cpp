/*
 * Finds fonts with fontconfig, draws letters with FreeType and keeps the pictures on shared
 * texture pages. A request for a letter looks in the cache first; otherwise the letter is drawn,
 * turned into a white or coloured bitmap and stored. Letters that the text font lacks may come
 * from a picture font instead, and without any font file boxes take their place. Cached pictures
 * refer to the pages, so both are emptied together. The faces and the stroker depend on the one
 * FreeType library, which is opened on first use.
 */
#include "engine/drawing/font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/base/log.h"
#include "engine/base/unicode.h"
#include "engine/drawing/shape.h"
#include "engine/scene/assets.h"

namespace {

constexpr std::size_t mostPages = 8;
constexpr int signPixels = 128;

struct CloseLibrary {
  void operator()(FT_Library library) const { FT_Done_FreeType(library); }
};
struct CloseFace {
  void operator()(FT_Face face) const { FT_Done_Face(face); }
};
struct CloseStroker {
  void operator()(FT_Stroker stroker) const { FT_Stroker_Done(stroker); }
};
struct CloseGlyph {
  void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
// FreeType's handles are pointer types, while unique_ptr wants the type they point to.
template <class Handle, class Close>
using Owner = std::unique_ptr<std::remove_pointer_t<Handle>, Close>;

FT_Library Library() {
  static const Owner<FT_Library, CloseLibrary> library([] {
    FT_Library opened = nullptr;
    FT_Init_FreeType(&opened);
    return opened;
  }());
  return library.get();
}

using FaceOwner = Owner<FT_Face, CloseFace>;

// Returns null if the file can't be opened, so that callers can try another.
FaceOwner OpenFace(const std::filesystem::path& file, int index) {
  FT_Face opened = nullptr;
  return FaceOwner(FT_New_Face(Library(), file.c_str(), index, &opened) == 0 ? opened : nullptr);
}

// Opens the Korean version of a font collection. Its Chinese letters have the forms that Korean readers know.
FaceOwner OpenKoreanFace(const FontFile& file) {
  // FreeType reads the upper 16 bits of the index as a variable font's named instance and the
  // lower ones as the face in the collection. `weight` holds the upper part, so this opens face 0.
  FaceOwner first = OpenFace(file.path, file.weight);
  for (int i = 1; first && i < first->num_faces; ++i) {
    FaceOwner face = OpenFace(file.path, file.weight | i);
    if (face && face->family_name && std::string_view(face->family_name).ends_with("CJK KR")) return face;
  }
  // A file without a Korean face still serves with its first one.
  return first;
}

struct DestroyPattern {
  void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
};
using FontPattern = std::unique_ptr<FcPattern, DestroyPattern>;
struct DestroyConfig {
  void operator()(FcConfig* config) const { FcConfigDestroy(config); }
};

// Returns the files of a font family, or of the machine's replacement for it. A coloured font is never
// replaced by a plain one.
std::vector<FontFile> FilesOf(const char* family, std::initializer_list<int> weights,
                              FcBool isColored = FcFalse) {
  // Use a separate configuration, because the library never frees its common one.
  const std::unique_ptr<FcConfig, DestroyConfig> fonts(FcInitLoadConfigAndFonts());
  std::vector<FontFile> files;
  // The files keep the order of the weights, which is the order in which Font tries them.
  for (const int weight : weights) {
    const FontPattern wanted(FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, FC_LANG, FcTypeString,
                                            "ko", FC_WEIGHT, FcTypeInteger, weight, FC_COLOR, FcTypeBool,
                                            isColored, nullptr));
    // Both substitutions must come before the match, which expects a completed pattern.
    FcConfigSubstitute(fonts.get(), wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result{};
    const FontPattern found(FcFontMatch(fonts.get(), wanted.get(), &result));
    // The name belongs to `found`. It must be copied into `files` before the pattern is destroyed
    // at the end of this round.
    FcChar8* file = nullptr;
    FcBool hasColors = FcFalse;
    int index = 0;
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) continue;
    FcPatternGetBool(found.get(), FC_COLOR, 0, &hasColors);
    FcPatternGetInteger(found.get(), FC_INDEX, 0, &index);
    // Keeps the named instance and drops the face number, because OpenKoreanFace picks the face:
    // 0x30002 becomes 0x30000.
    constexpr int weightBits = ~0xFFFF;
    if (hasColors || !isColored) files.push_back({reinterpret_cast<const char*>(file), index & weightBits});
  }
  return files;
}

// Draws a coloured picture slightly larger than the letters around it.
GlyphImage DrawPicture(char32_t letter, float pixels) {
  const float side = 1.2f * pixels;
  const Shape shape{.kind = "sign", .sign = ToUtf8(letter), .color = {}, .size = Vec2(side)};
  // At 20 pixels the picture is 24 wide. It starts 2 to the left of the pen and 5 below the base
  // line, so it sticks out equally on both sides of a letter as wide as its size.
  return {DrawShape(shape).part, {-0.1f * pixels, -0.25f * pixels}, Vec2(side), true};
}

// Estimates the width of a letter that the font can't measure: Advance takes 1 for a wide one,
// otherwise 0.55.
bool IsWide(char32_t letter) {
  return letter >= 0x1100;
}

// Returns a white picture whose alpha is the letter's coverage.
Bitmap ReadBitmap(const FT_Bitmap& bitmap) {
  Bitmap picture(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      // Rows can be longer than the picture is wide, so the pitch leads to the next one. Each byte
      // is the coverage of one pixel.
      const std::uint8_t cover = bitmap.buffer[y * bitmap.pitch + x];
      std::fill_n(picture.At(x, y), 3, 255);
      picture.At(x, y)[3] = cover;
    }
  }
  return picture;
}

// Converts a coloured letter. FreeType stores blue, green, red and alpha, and the colours are
// multiplied by the alpha.
Bitmap ReadColoredBitmap(const FT_Bitmap& bitmap) {
  Bitmap picture(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
  for (int y = 0; y < picture.height; ++y) {
    const std::uint8_t* from = bitmap.buffer + y * bitmap.pitch;
    std::uint8_t* to = picture.At(0, y);
    for (int x = 0; x < picture.width; ++x, from += 4, to += 4) {
      to[3] = from[3];
      // Divides the alpha out again: a half transparent red, stored as 0, 0, 128, 128, becomes
      // 255, 0, 0 with alpha 128. Where alpha is 0, the colours stay 0 and nothing is divided by
      // it.
      for (int i = 0; i < 3 && from[3] > 0; ++i)
        to[i] = static_cast<std::uint8_t>(from[2 - i] * 255 / from[3]);
    }
  }
  return picture;
}

struct PlacedPicture {
  Bitmap picture;
  glm::ivec2 corner; // top left corner; y grows downward
};

// Finds the box around all parts, then copies each to its place relative to the top left corner.
// Where parts overlap, the later one replaces the earlier one, transparent pixels included.
Bitmap Join(const std::vector<PlacedPicture>& parts) {
  if (parts.empty()) return {};
  glm::ivec2 low = parts.front().corner, high = low;
  for (const auto& [picture, corner] : parts) {
    low = glm::min(low, corner);
    high = glm::max(high, corner + glm::ivec2(picture.width, picture.height));
  }
  Bitmap whole(high.x - low.x, high.y - low.y);
  for (const auto& [picture, corner] : parts) {
    for (int y = 0; y < picture.height; ++y) {
      std::copy_n(picture.At(0, y), picture.width * 4, whole.At(corner.x - low.x, corner.y - low.y + y));
    }
  }
  return whole;
}

// Draws a white frame one pixel wide. The least size of 3 leaves a hole in the middle.
Bitmap DrawBox(float width, float height) {
  Bitmap picture(std::max(3, static_cast<int>(width)), std::max(3, static_cast<int>(height)));
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      const bool edge = x == 0 || y == 0 || x == picture.width - 1 || y == picture.height - 1;
      std::fill_n(picture.At(x, y), 4, edge ? 255 : 0);
    }
  }
  return picture;
}

} // namespace

// Both are null if no file could be opened, so methods check the face before they use FreeType.
struct Font::Face {
  FaceOwner face;
  Owner<FT_Stroker, CloseStroker> stroker;
};

// An advance of -1 means that the letter hasn't been measured yet. The table covers the letters
// below 0x10000.
Font::Font(std::string_view family, std::span<const FontFile> files)
    : face(std::make_unique<Face>()), advances(0x10000, -1.0f) {
  for (const auto& file : files) {
    // The first file that opens is used; the others are only replacements.
    if (!face->face) face->face = OpenKoreanFace(file);
  }
  if (!face->face) {
    LogWarning(
        "Neither the font {} nor a similar one is installed: characters are missing or appear as boxes",
        family);
    return;
  }
  FT_Stroker stroker = nullptr;
  FT_Stroker_New(Library(), &stroker);
  face->stroker.reset(stroker);
}

// Defined here because destroying the face needs the complete type Face.
Font::~Font() = default;

bool Font::HasFile() const {
  return face->face != nullptr;
}

bool Font::Has(char32_t letter) const {
  return HasFile() && FT_Get_Char_Index(face->face.get(), letter) != 0;
}

// Returns the width as a fraction of the font size, so one measurement serves all sizes. Control
// characters take no room, and letters beyond the table count as 1.
float Font::Advance(char32_t letter) {
  if (letter >= advances.size()) return 1;
  float& advance = advances[letter];
  if (advance >= 0) return advance;
  if (letter < ' ') return advance = 0;
  FT_Face opened = face->face.get();
  // Unscaled metrics are in the font's own units: 600 of 1000 per em gives 0.6.
  const bool known = opened && FT_Load_Char(opened, letter, FT_LOAD_NO_SCALE) == 0;
  return advance = known ? static_cast<float>(opened->glyph->metrics.horiAdvance) / opened->units_per_EM
                         : (IsWide(letter) ? 1.0f : 0.55f);
}

// The returned reference is valid until a later call empties the cache, so callers must finish
// with one picture before they ask for the next.
const GlyphImage& Font::Image(char32_t letter, float pixels, float outline) {
  // Round sizes to a quarter of a pixel, because nobody sees finer differences.
  const auto size = static_cast<std::uint64_t>(std::clamp(pixels, 1.0f, 500.0f) * 4);
  const auto border = static_cast<std::uint64_t>(std::clamp(outline, 0.0f, 50.0f) * 4);
  // The parts can't overlap: a Unicode letter needs 21 of the lower 24 bits, and the clamped size
  // is at most 2000, which fits in the 16 bits below the border. Size 20.3 is stored as 81 and
  // drawn at 20.25.
  const std::uint64_t key = letter | size << 24 | border << 40;
  if (const auto known = images.find(key); known != images.end()) return known->second;
  // Starts afresh rather than dropping single letters. The images point into the pages, so neither
  // may be kept without the other.
  if (pages.Size() > mostPages) {
    pages.Clear();
    images.clear();
  }
  return images.emplace(key, Draw(letter, size / 4.0f, border / 4.0f)).first->second;
}

GlyphImage Font::Draw(char32_t letter, float pixels, float outline) {
  FT_Face opened = face->face.get();
  if (!opened) {
    // The box is 2 pixels narrower than the letter's advance and starts 1 pixel to the right,
    // which leaves a gap between neighbours.
    return letter <= ' ' ? GlyphImage{} : Store(DrawBox(Advance(letter) * pixels - 2, pixels * 0.7f), {1, 0});
  }
  // FreeType can't draw the signs of some coloured fonts. The player sees a box for them, as for letters that
  // no font has.
  if (!Has(letter) && !PictureFont(letter).Sign({&letter, 1}).pixels.empty())
    return outline > 0 ? GlyphImage{} : DrawPicture(letter, pixels);
  // FreeType wants 64ths of a point. At 72 dots per inch a point is a pixel, so 20.25 becomes
  // 1296.
  FT_Set_Char_Size(opened, 0, std::lround(pixels * 64), 72, 72);
  // Ready-made bitmaps are refused, because the stroker needs the letter's curves.
  if (FT_Load_Char(opened, letter, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
  FT_Glyph loaded = nullptr;
  if (FT_Get_Glyph(opened->glyph, &loaded) != 0) return {};
  if (outline > 0) {
    FT_Stroker_Set(face->stroker.get(), std::lround(outline * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Replaces the glyph with its outer border and frees the old one. The result is the whole
    // letter grown by the outline, not just a ring.
    FT_Glyph_StrokeBorder(&loaded, face->stroker.get(), false, true);
  }
  // Success frees the old glyph and puts the bitmap in its place. After a failure `loaded` is
  // still the old one, which no owner holds yet, so it is freed by hand.
  if (FT_Glyph_To_Bitmap(&loaded, FT_RENDER_MODE_NORMAL, nullptr, true) != 0) {
    FT_Done_Glyph(loaded);
    return {};
  }
  const Owner<FT_Glyph, CloseGlyph> glyph(loaded);
  const auto bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph.get());
  const Bitmap picture = ReadBitmap(bitmap->bitmap);
  // `top` is the height of the upper edge above the base line, while the offset needs the lower
  // edge: top 15 with 20 rows gives -5.
  return Store(picture, {bitmap->left, bitmap->top - picture.height});
}

// Draws several letters side by side as one picture. If the font lacks any of them, the result is
// empty, so that no partial sign appears.
Bitmap Font::Sign(std::u32string_view letters) {
  FT_Face opened = face->face.get();
  if (!opened) return {};
  // A font made of bitmaps can't be scaled freely, so this takes its first size.
  FT_HAS_FIXED_SIZES(opened) ? FT_Select_Size(opened, 0) : FT_Set_Pixel_Sizes(opened, 0, signPixels);
  std::vector<PlacedPicture> parts;
  int pen = 0;
  for (const char32_t letter : letters) {
    const FT_UInt index = FT_Get_Char_Index(opened, letter);
    if (index == 0 || FT_Load_Glyph(opened, index, FT_LOAD_COLOR | FT_LOAD_RENDER) != 0) return {};
    const FT_GlyphSlotRec& glyph = *opened->glyph;
    const bool isColored = glyph.bitmap.pixel_mode == FT_PIXEL_MODE_BGRA;
    Bitmap picture = isColored ? ReadColoredBitmap(glyph.bitmap) : ReadBitmap(glyph.bitmap);
    if (!picture.pixels.empty())
      parts.push_back({std::move(picture), {pen + glyph.bitmap_left, -glyph.bitmap_top}});
    // Advances are in 64ths of a pixel.
    pen += static_cast<int>(glyph.advance.x / 64);
  }
  return Join(parts);
}

GlyphImage Font::Store(const Bitmap& picture, Vec2 offset) {
  // A blank gets an image without a texture, by which Canvas knows to skip it.
  if (picture.pixels.empty()) return {};
  return {pages.Add(picture), offset, Vec2(picture.width, picture.height)};
}

Font& InterfaceFont(bool bold) {
  static constexpr const char* family = "Noto Sans CJK KR";
  static Font regular(family, FilesOf(family, {FC_WEIGHT_REGULAR}));
  // If there is no font, the error has been logged already, so don't search again.
  if (!bold || !regular.HasFile()) return regular;
  // If no bold file opens, the regular weight stands in. This font is only opened when bold text
  // first needs it.
  static Font heavy(family, FilesOf(family, {FC_WEIGHT_BOLD, FC_WEIGHT_REGULAR}));
  return heavy;
}

// Prefers the shipped font. The machine's font is searched for only once a letter is missing
// there, and is returned even if it lacks the letter too.
Font& PictureFont(char32_t letter) {
  static constexpr const char* shipped = "Fonts/Signs";
  static Font ours(shipped, std::vector<FontFile>{{FindAssetFile(shipped, ".ttf").value_or("")}});
  if (ours.Has(letter)) return ours;
  static constexpr const char* family = "Noto Color Emoji";
  static Font others(family, FilesOf(family, {FC_WEIGHT_REGULAR}, FcTrue));
  return others;
}
