#include "engine/drawing/shape.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <map>
#include <optional>

#include "engine/base/log.h"
#include "engine/base/unicode.h"
#include "engine/drawing/font.h"

namespace {

// Pixels per interface unit; 2 looks sharp on large screens, too.
constexpr float detail = 2;
// Mean side of the largest drawing, in interface units: of a sign, and of a picture that fills half a window.
constexpr float largestIcon = 56, largestPicture = 256;

// Returns the distance to the edge of a box with round corners. It is negative inside.
float ToBox(Vec2 point, Vec2 half, float radius) {
  // Moves the origin to the centre of the corner's arc. With half 16, radius 10 and the point (16,
  // 0), `outside` is (10, -6), so the result is 10 + 0 - 10 = 0, exactly on the edge.
  const Vec2 outside = glm::abs(point) - half + radius;
  return glm::length(glm::max(outside, 0.0f)) + std::min(std::max(outside.x, outside.y), 0.0f) - radius;
}

std::u32string LettersOf(const Shape& shape) {
  // Without the removal, a sign followed by this character would count as two letters, and
  // IsSignColored would reject it.
  std::u32string letters = ToUtf32(shape.sign);
  std::erase(letters, U'\uFE0F'); // this character means "as a picture"; editors add it to some signs
  return letters;
}

bool IsSignColored(const Shape& shape) {
  constexpr char32_t firstPicture = 0x2000; // the picture font also has digits, but they are empty
  const std::u32string letters = LettersOf(shape);
  // The length is tested before `letters[0]` is read, so an empty sign is simply not coloured.
  return !shape.isSignText && letters.size() == 1 && letters[0] >= firstPicture &&
         PictureFont(letters[0]).Has(letters[0]);
}

// Returns the average colour of the pixels in a rectangle.
Color Mean(const Bitmap& picture, int left, int top, int right, int bottom) {
  float red = 0, green = 0, blue = 0, alpha = 0;
  for (int y = top; y < bottom; ++y) {
    const std::uint8_t* pixel = picture.At(left, y);
    for (int x = left; x < right; ++x, pixel += 4) {
      // Colours are weighted by alpha, so that transparent pixels don't darken the edges. One
      // opaque white and one transparent black pixel give white with alpha 0.5, not grey.
      red += pixel[0] * pixel[3], green += pixel[1] * pixel[3], blue += pixel[2] * pixel[3];
      alpha += pixel[3];
    }
  }
  // Also avoids a division by zero below.
  if (alpha == 0) return {0, 0, 0, 0};
  const float full = alpha * 255;
  return {red / full, green / full, blue / full, alpha / (255.0f * (right - left) * (bottom - top))};
}

Color Lighter(const Color& color, float part) {
  // The colour's own alpha is put back after blending, so a translucent shape keeps the same
  // translucency in its rims and highlights.
  return WithAlpha(Blend(color, Color{}, part), color.a);
}
Color Darker(const Color& color, float part) {
  return WithAlpha(Blend(color, Color{0, 0, 0, 1}, part), color.a);
}

// Paints areas with smooth edges, one over the other. Positions are relative to the middle,
// in interface units.
class Painter {
 public:
  explicit Painter(Vec2 size)
      : picture(static_cast<int>(std::ceil(size.x * detail)), static_cast<int>(std::ceil(size.y * detail))),
        half(size * 0.5f) {}

  Vec2 Half() const { return half; }

  // Fills the area in which `distance` is negative. `blur` is the width of the edge.
  template <class Distance>
  void Fill(Distance distance, const Color& top, const Color& bottom, float blur = 1 / detail) {
    for (int y = 0; y < picture.height; ++y) {
      // Row 0 is the top of the picture, but y points up, so the height is reversed. The 0.5
      // samples the middle of the pixel.
      const float height = 1 - (y + 0.5f) / picture.height;
      const Color color = Blend(bottom, top, height);
      for (int x = 0; x < picture.width; ++x) {
        const Vec2 point = Vec2((x + 0.5f) / picture.width, height) * half * 2.0f - half;
        // An edge at distance 0 gets cover 0.5. With the default blur of 0.5 units, which is one
        // pixel, cover reaches 1 at -0.25 and 0 at 0.25.
        const float cover = glm::clamp(0.5f - distance(point) / blur, 0.0f, 1.0f);
        // Squaring makes wide edges, as in PaintGlow, fade out softly; at narrow ones it would
        // only thin the smoothing.
        if (cover > 0) Lay(picture.At(x, y), color, color.a * (blur > 1 ? cover * cover : cover));
      }
    }
  }

  // Draws the sign in the middle, as large as fits into that part of the picture, and `lower`
  // pixels below the middle.
  void Stamp(const Bitmap& sign, float part, const Color& tint, int lower = 0) {
    // Takes the smaller ratio so that the sign keeps its proportions. `part` should be at most 1
    // and `lower` not negative, because the loops guard only the bottom edge of the picture.
    const float scale =
        part * std::min(1.0f * picture.width / sign.width, 1.0f * picture.height / sign.height);
    const int width = static_cast<int>(sign.width * scale), height = static_cast<int>(sign.height * scale);
    const int left = (picture.width - width) / 2, top = (picture.height - height) / 2 + lower;
    for (int y = 0; y < std::min(height, picture.height - top); ++y) {
      for (int x = 0; x < width; ++x) {
        // The rectangle is rounded outward, so it has at least one pixel even when the sign is
        // enlarged. For a sign 100 wide drawn 40 wide, column 1 averages source columns 2 to 4.
        const Color color =
            Mean(sign, x * sign.width / width, y * sign.height / height,
                 ((x + 1) * sign.width + width - 1) / width, ((y + 1) * sign.height + height - 1) / height) *
            tint;
        if (color.a > 0) Lay(picture.At(left + x, top + y), color, color.a);
      }
    }
  }

  const Bitmap& Result() const { return picture; }

 private:
  static void Lay(std::uint8_t* pixel, const Color& color, float cover) {
    // Pixels store colours that aren't multiplied by alpha, so the mixed colour is divided by the
    // new alpha. White with cover 0.5 over opaque black gives 128 and stays opaque.
    const float below = pixel[3] / 255.0f * (1 - cover), alpha = cover + below;
    const float channels[] = {color.r, color.g, color.b};
    for (int i = 0; i < 3; ++i) {
      pixel[i] = static_cast<std::uint8_t>((channels[i] * cover * 255 + pixel[i] * below) / alpha + 0.5f);
    }
    pixel[3] = static_cast<std::uint8_t>(alpha * 255 + 0.5f);
  }

  Bitmap picture;
  Vec2 half;
};

auto RoundedBox(Vec2 half, float radius, Vec2 middle = {}) {
  return [=](Vec2 point) { return ToBox(point - middle, half, radius); };
}

// Three boxes leave a dark rim 1 unit wide and a light line of 1.25 units around the face. The
// radii shrink by the same amounts as the boxes, so the rims are equally wide at the corners.
void PaintPanel(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(RoundedBox(half, 10), Darker(shape.color, 0.55f), Darker(shape.color, 0.65f));
  painter.Fill(RoundedBox(half - 1.0f, 9), Lighter(shape.color, 0.32f), Lighter(shape.color, 0.14f));
  painter.Fill(RoundedBox(half - 2.25f, 7.75f), Lighter(shape.color, 0.07f), Darker(shape.color, 0.12f));
}

void PaintButton(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(RoundedBox(half, 9), Darker(shape.color, 0.45f), Darker(shape.color, 0.55f));
  // Moving the box up by 1 leaves a dark edge of 1 unit at the top and 3 at the bottom, which
  // makes the button look raised.
  painter.Fill(RoundedBox(half - Vec2(1, 2), 8, {0, 1}), Lighter(shape.color, 0.45f),
               Lighter(shape.color, 0.1f));
  painter.Fill(RoundedBox(half - Vec2(2, 3), 7, {0, 0.75f}), Lighter(shape.color, 0.16f),
               Darker(shape.color, 0.14f));
}

void PaintBar(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  // Makes the ends semicircles. In the 24 unit tile the radius is 12, and the border of 11 leaves
  // 2 units in the middle to stretch.
  const float radius = std::min(half.x, half.y);
  painter.Fill(RoundedBox(half, radius), Darker(shape.color, 0.5f), Darker(shape.color, 0.5f));
  painter.Fill(RoundedBox(half - 1.0f, radius - 1), Lighter(shape.color, 0.25f), Darker(shape.color, 0.15f));
}

void PaintPlate(Painter& painter, const Shape& shape) {
  painter.Fill(RoundedBox(painter.Half(), 6), shape.color, shape.color);
}

void PaintPlain(Painter& painter, const Shape& shape) {
  // A constant distance of -1 is far enough inside for full cover everywhere, so there are no
  // smoothed edges.
  painter.Fill([](Vec2) { return -1.0f; }, shape.color, shape.color);
}

void PaintDisc(Painter& painter, const Shape& shape) {
  const float radius = std::min(painter.Half().x, painter.Half().y);
  const auto disc = [](float size) { return [=](Vec2 point) { return glm::length(point) - size; }; };
  painter.Fill(disc(radius), Darker(shape.color, 0.5f), Darker(shape.color, 0.55f));
  painter.Fill(disc(radius - 1), Lighter(shape.color, 0.4f), Lighter(shape.color, 0.1f));
  painter.Fill(disc(radius - 2.25f), Lighter(shape.color, 0.15f), Darker(shape.color, 0.15f));
}

void PaintGlow(Painter& painter, const Shape& shape) {
  const float radius = std::min(painter.Half().x, painter.Half().y);
  // With radius R, the distance and the blur give cover 1 - length / R: full in the middle, 0 at
  // R. Fill squares it, so halfway out 0.25 remains.
  const auto middle = [=](Vec2 point) { return glm::length(point) - radius / 2; };
  painter.Fill(middle, shape.color, shape.color, radius);
}

void PaintIcon(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  const float size = std::min(half.x, half.y), radius = size * 0.25f;
  painter.Fill(RoundedBox(half, radius), Darker(shape.color, 0.6f), Darker(shape.color, 0.7f));
  painter.Fill(RoundedBox(half - 1.0f, radius - 1), Lighter(shape.color, 0.4f), Lighter(shape.color, 0.1f));
  painter.Fill(RoundedBox(half - 2.25f, radius - 2.25f), Darker(shape.color, 0.1f),
               Darker(shape.color, 0.45f));
}

// Returns a distance function for the rim of another shape.
auto Rim(auto distance, float width) {
  // Negative from the shape's edge to `width` inside it. For width 3, distances 0 and -3 both give
  // 0, -1.5 gives -1.5, and -5 gives 2, so the interior stays unpainted.
  return [=](Vec2 point) { return std::abs(distance(point) + width / 2) - width / 2; };
}

void PaintFrame(Painter& painter, const Shape& shape) {
  painter.Fill(Rim(RoundedBox(painter.Half(), 9), 3), shape.color, shape.color);
}

void PaintRing(Painter& painter, const Shape& shape) {
  const float radius = std::min(painter.Half().x, painter.Half().y);
  painter.Fill(Rim(RoundedBox(Vec2(radius), radius), radius / 8), shape.color, shape.color);
}

// Shapes with a golden frame around their own colour.
constexpr Color brightGold{0.95f, 0.83f, 0.53f, 1}, darkGold{0.56f, 0.41f, 0.19f, 1},
    soot{0.03f, 0.02f, 0.02f, 0.9f};

// Returns a distance function for a box with cut corners.
auto CutBox(Vec2 half, float cut) {
  return [=](Vec2 point) {
    const Vec2 outside = glm::abs(point) - half;
    // The third term is the diagonal cut; 0.7071 (1 / √2) turns the sum into a real distance, so
    // that this edge is as sharp as the others. With cut 9, a point 4.5 units from both sides lies
    // on it.
    return std::max({outside.x, outside.y, (outside.x + outside.y + cut) * 0.7071f});
  };
}

void PaintWindow(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(CutBox(half, 9), soot, soot);
  // The cut shrinks along with the box. With an unchanged cut, the diagonal would move in by 1.41
  // units per unit of inset, and the frame would be wider at the corners.
  painter.Fill(CutBox(half - 1.0f, 8.5f), brightGold, darkGold);
  painter.Fill(CutBox(half - 3.0f, 7.5f), Lighter(shape.color, 0.05f), Darker(shape.color, 0.4f));
  painter.Fill(Rim(CutBox(half - 7.0f, 14), 0.8f), WithAlpha(brightGold, 0.4f), WithAlpha(darkGold, 0.6f));
  const auto studs = [half](Vec2 point) {
    // The inner `abs` folds the four quarters into one, so this draws four diamonds, 12 units from
    // both sides. They end 16.5 units from the sides, within the border of 24 units, and so aren't
    // distorted by stretching.
    const Vec2 away = glm::abs(glm::abs(point) - (half - 12.0f));
    return (away.x + away.y - 4.5f) * 0.7071f;
  };
  painter.Fill(studs, brightGold, Blend(brightGold, darkGold, 0.4f));
}

void PaintGilded(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(CutBox(half, 7), soot, soot);
  painter.Fill(CutBox(half - 1.0f, 6.5f), brightGold, darkGold);
  painter.Fill(CutBox(half - 2.5f, 5.7f), Lighter(shape.color, 0.3f), Darker(shape.color, 0.6f));
  painter.Fill(CutBox(half - 3.5f, 5.2f), Lighter(shape.color, 0.06f), Darker(shape.color, 0.42f));
}

void PaintInset(Painter& painter, const Shape& shape) {
  painter.Fill(RoundedBox(painter.Half(), 4), shape.color, shape.color);
  painter.Fill(Rim(RoundedBox(painter.Half(), 4), 1), WithAlpha(darkGold, 0.55f), WithAlpha(darkGold, 0.8f));
}

// Returns a distance function for lines between the heights `inner` and `outer`, above and below the middle.
// The lines fade out toward both ends.
auto Fading(Vec2 half, float inner, float outer) {
  return [=](Vec2 point) {
    const float height = std::abs(point.y);
    const float cover =
        height >= inner && height <= outer ? glm::smoothstep(0.0f, 0.45f, 1 - std::abs(point.x) / half.x) : 0;
    // Reverses the formula in Fill, so that Fill arrives at exactly this cover. That works only
    // with the default blur of 1 / `detail`. Cover is full up to 55% of the half width.
    return (0.5f - cover) / detail;
  };
}

void PaintFade(Painter& painter, const Shape& shape) {
  painter.Fill(Fading(painter.Half(), 0, painter.Half().y), shape.color, shape.color);
}

void PaintBand(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(Fading(half, 0, half.y), shape.color, Darker(shape.color, 0.3f));
  // The lines are 1.5 units high and fit into the border of 2, so they keep their thickness when
  // the band is stretched.
  painter.Fill(Fading(half, half.y - 1.5f, half.y), brightGold, Blend(brightGold, darkGold, 0.5f));
}

// Paints a narrow ring of metal, for round buttons.
void PaintRim(Painter& painter, const Shape& shape) {
  const float radius = std::min(painter.Half().x, painter.Half().y);
  const auto ring = [](float size, float width) { return Rim(RoundedBox(Vec2(size), size), width); };
  painter.Fill(ring(radius, 2.75f), Darker(shape.color, 0.7f), Darker(shape.color, 0.8f));
  // Leaves 0.6 units of the dark ring visible outside and 0.65 inside.
  painter.Fill(ring(radius - 0.6f, 1.5f), Lighter(shape.color, 0.45f), Darker(shape.color, 0.3f));
}

void PaintSign(Painter& painter, const Shape& shape) {
  const bool isColored = IsSignColored(shape);
  const std::u32string letters = LettersOf(shape);
  // `letters[0]` exists here, because a coloured sign has exactly one letter.
  Font& font = isColored ? PictureFont(letters[0]) : InterfaceFont(true);
  const Bitmap picture = font.Sign(letters);
  // Stamp divides by the sign's width and height, so an empty bitmap mustn't reach it.
  if (picture.pixels.empty()) {
    if (!letters.empty() && CanDrawSign(shape)) LogWarning("No font can draw {}", shape.sign);
    return;
  }
  if (shape.kind == "sign") return painter.Stamp(picture, 0.94f, isColored ? Color{} : shape.color);
  const float part = isColored ? 0.74f : 0.56f;
  // A shadow, black and 2 pixels (1 unit) lower, goes under the sign to set it off from the
  // background.
  painter.Stamp(picture, part, {0, 0, 0, 0.45f}, 2);
  painter.Stamp(picture, part, {});
}

// A stretched painting needs twice its border to be less than its side, and its corners to fit
// into the border. A panel has 32 - 2 * 12 = 8 units to stretch, and its corner radius of 10 fits
// into 12.
struct Painting {
  void (*paint)(Painter& painter, const Shape& shape);
  float side = 0; // size of the picture if it is stretched; 0: the picture is as large as the sprite
  float border = 0; // width that isn't stretched
};

const std::map<std::string_view, Painting>& Paintings() {
  // The entry "sign" paints nothing, because DrawShape calls PaintSign after it anyway.
  static const std::map<std::string_view, Painting> paintings{
      {"panel", {PaintPanel, 32, 12}},
      {"button", {PaintButton, 32, 12}},
      {"bar", {PaintBar, 24, 11}},
      {"plate", {PaintPlate, 16, 7}},
      {"plain", {PaintPlain, 4, 1}},
      {"disc", {PaintDisc}},
      {"glow", {PaintGlow}},
      {"icon", {PaintIcon}},
      {"frame", {PaintFrame, 32, 12}},
      {"window", {PaintWindow, 56, 24}},
      {"gilded", {PaintGilded, 32, 10}},
      {"inset", {PaintInset, 16, 6}},
      {"band", {PaintBand, 48, 2}},
      {"fade", {PaintFade, 48, 1}},
      {"ring", {PaintRing}},
      {"rim", {PaintRim}},
      {"sign", {[](Painter&, const Shape&) {}}},
  };
  return paintings;
}

// Returns the same hash in each run, unlike std::hash.
std::uint32_t HashOf(std::string_view text) {
  std::uint32_t hash = 2166136261;
  // This is 32-bit FNV-1a. The cast matters because `char` is signed on some platforms, where
  // letters beyond ASCII would give another hash.
  for (const char letter : text) hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619;
  // Mixes the high bits into the low ones.
  return hash ^ (hash >> 15);
}

} // namespace

bool IsShape(std::string_view kind) {
  // Check unknown kinds with this before DrawShape, which throws if the table lacks the kind.
  return Paintings().contains(kind);
}

bool CanDrawSign(const Shape& shape) {
  if (!InterfaceFont().HasFile() || IsSignColored(shape)) return true;
  return std::ranges::all_of(LettersOf(shape), [](char32_t letter) { return InterfaceFont().Has(letter); });
}

std::uint32_t NumberOfName(std::string_view name) {
  // If the whole name consists of digits, `npos` + 1 wraps to 0 and all of it is used.
  const std::string_view digits = name.substr(name.find_last_not_of("0123456789") + 1);
  std::uint32_t number = HashOf(name);
  // from_chars leaves `number` unchanged when there are no digits or the value doesn't fit, so the
  // hash remains. "item07" gives 7.
  std::from_chars(digits.data(), digits.data() + digits.size(), number);
  return number;
}

Shape GuessShape(std::string_view name, Vec2 size) {
  constexpr int hues = 12;
  const std::uint32_t hash = HashOf(name);
  const float longSide = std::max(size.x, size.y), shortSide = std::min(size.x, size.y);
  // Small and nearly square sprites become icons: 90 x 64 does, but 96 x 64 has the ratio 1.5 and
  // becomes a panel. A size of 0 also gives a panel.
  const bool isIcon = longSide <= 160 && longSide < 1.5f * shortSide;
  if (!isIcon) return {"panel", "", FromHue(0.62f, 0.45f, 0.32f), size};
  return {"icon", "", FromHue(static_cast<float>(hash % hues) / hues, 0.6f, 0.75f), size};
}

AtlasSprite DrawShape(const Shape& shape) {
  // Both live until the program ends and are changed without a lock, so calls must not overlap on
  // several threads.
  static TexturePages pages;
  static std::map<std::string, TexturePart> drawn;
  const Painting& look = Paintings().at(shape.kind);
  // A shape with a sign is painted at its own proportions, since stretching would distort the
  // sign.
  const bool stretches = look.side > 0 && shape.sign.empty();
  // Limit the number of pixels by the area, so that long shapes are as sharp as square ones.
  const float side = std::sqrt(shape.size.x * shape.size.y);
  // 64 x 64 is painted as 56 x 56, 400 x 100 (side 200) as 112 x 28, and 512 x 512 as 256 x 256.
  // The lower limit of 1 gives even an empty shape a picture.
  const float shrink = std::min(1.0f, (side > largestPicture ? largestPicture : largestIcon) / side);
  const Vec2 size = stretches ? Vec2(look.side) : glm::max(glm::ceil(shape.size * shrink), 1.0f);
  // A coloured sign without a background ignores the shape's colour.
  const Color color = shape.kind == "sign" && IsSignColored(shape) ? Color{} : shape.color;
  // Must contain everything that affects the pixels, or shapes would get each other's pictures.
  // Stretched shapes have the tile's size here, so panels of 300 x 200 and 500 x 80 in one colour
  // share a picture.
  const std::string key = fmt::format("{} {} {} {} {} {} {} {} {}", shape.kind, shape.sign, shape.isSignText,
                                      color.r, color.g, color.b, color.a, size.x, size.y);
  const auto [part, isNew] = drawn.try_emplace(key);
  if (isNew) {
    Painter painter(size);
    look.paint(painter, shape);
    if (!shape.sign.empty()) PaintSign(painter, shape);
    part->second = pages.Add(painter.Result());
  }
  const float border = stretches ? look.border : 0;
  // The sprite keeps the requested size, while `size` is that of the painted picture, in the same
  // units as the border.
  return {part->second, shape.size, {border, border, border, border}, size, {}};
}
