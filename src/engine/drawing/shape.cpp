#include "engine/drawing/shape.h"

#include <algorithm>
#include <functional>
#include <map>
#include <optional>

namespace {

// Pixels a unit: sharp on large screens too.
constexpr float detail = 2;
constexpr float largestIcon = 56;

// A line of some width through points, or the area between them. Symbols lie in a square from -1 to 1.
struct Stroke {
  float width;
  std::vector<Vec2> points;
  bool filled = false;
};

const std::map<std::string_view, std::vector<Stroke>>& Symbols() {
  static const std::map<std::string_view, std::vector<Stroke>> symbols{
      {"arrow", {{0.3f, {{-0.25f, 0.6f}, {0.35f, 0}, {-0.25f, -0.6f}}}}},
      {"bolt",
       {{0.1f,
         {{0.15f, 0.8f}, {-0.5f, -0.1f}, {-0.05f, -0.1f}, {-0.15f, -0.8f}, {0.5f, 0.15f}, {0.05f, 0.15f}},
         true}}},
      {"check", {{0.3f, {{-0.6f, 0}, {-0.15f, -0.45f}, {0.65f, 0.5f}}}}},
      {"coin", {{1.4f, {{0, 0}}}}},
      {"cross", {{0.28f, {{-0.55f, 0.55f}, {0.55f, -0.55f}}}, {0.28f, {{-0.55f, -0.55f}, {0.55f, 0.55f}}}}},
      {"flask",
       {{0.15f,
         {{-0.15f, 0.7f}, {-0.15f, 0.2f}, {-0.55f, -0.6f}, {0.55f, -0.6f}, {0.15f, 0.2f}, {0.15f, 0.7f}},
         true},
        {0.2f, {{-0.3f, 0.75f}, {0.3f, 0.75f}}}}},
      {"gem", {{0.08f, {{0, -0.7f}, {-0.7f, 0.15f}, {-0.4f, 0.6f}, {0.4f, 0.6f}, {0.7f, 0.15f}}, true}}},
      {"heart",
       {{0.75f, {{-0.32f, 0.25f}}},
        {0.75f, {{0.32f, 0.25f}}},
        {0.05f, {{-0.6f, 0.02f}, {0, -0.7f}, {0.6f, 0.02f}, {0, 0.3f}}, true}}},
      {"lock",
       {{0.1f, {{-0.5f, 0.1f}, {-0.5f, -0.65f}, {0.5f, -0.65f}, {0.5f, 0.1f}}, true},
        {0.18f,
         {{-0.32f, 0.1f}, {-0.32f, 0.45f}, {-0.15f, 0.68f}, {0.15f, 0.68f}, {0.32f, 0.45f}, {0.32f, 0.1f}}}}},
      {"minus", {{0.28f, {{-0.6f, 0}, {0.6f, 0}}}}},
      {"person",
       {{0.7f, {{0, 0.4f}}},
        {0.2f, {{-0.5f, -0.65f}, {-0.35f, -0.2f}, {0.35f, -0.2f}, {0.5f, -0.65f}}, true}}},
      {"plus", {{0.28f, {{-0.6f, 0}, {0.6f, 0}}}, {0.28f, {{0, -0.6f}, {0, 0.6f}}}}},
      {"shield",
       {{0.15f,
         {{0, 0.65f}, {0.55f, 0.5f}, {0.5f, -0.1f}, {0, -0.65f}, {-0.5f, -0.1f}, {-0.55f, 0.5f}},
         true}}},
      {"star",
       {{0.08f,
         {{0, 0.75f},
          {0.2f, 0.25f},
          {0.74f, 0.22f},
          {0.32f, -0.12f},
          {0.46f, -0.64f},
          {0, -0.34f},
          {-0.46f, -0.64f},
          {-0.32f, -0.12f},
          {-0.74f, 0.22f},
          {-0.2f, 0.25f}},
         true}}},
      {"sword",
       {{0.2f, {{-0.35f, -0.35f}, {0.68f, 0.68f}}},
        {0.16f, {{-0.6f, -0.05f}, {-0.05f, -0.6f}}},
        {0.22f, {{-0.68f, -0.68f}, {-0.35f, -0.35f}}}}},
  };
  return symbols;
}

// Those that say "a thing", not "press here".
constexpr std::string_view things[] = {"bolt", "flask", "gem", "heart", "shield", "star", "sword", "coin"};

// Distances to an edge, below 0 inside.
float ToBox(Vec2 point, Vec2 half, float radius) {
  const Vec2 outside = glm::abs(point) - half + radius;
  return glm::length(glm::max(outside, 0.0f)) + std::min(std::max(outside.x, outside.y), 0.0f) - radius;
}

float ToSegment(Vec2 point, Vec2 from, Vec2 to) {
  const Vec2 along = to - from;
  const float length = glm::dot(along, along);
  const float part = length > 0 ? glm::clamp(glm::dot(point - from, along) / length, 0.0f, 1.0f) : 0;
  return glm::distance(point, from + along * part);
}

bool IsInside(Vec2 point, const std::vector<Vec2>& corners) {
  bool inside = false;
  for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
    const Vec2 a = corners[i], b = corners[last];
    if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x) {
      inside = !inside;
    }
  }
  return inside;
}

float ToStroke(Vec2 point, const Stroke& stroke) {
  float distance = glm::distance(point, stroke.points.front());
  for (std::size_t i = 1; i < stroke.points.size(); ++i) {
    distance = std::min(distance, ToSegment(point, stroke.points[i - 1], stroke.points[i]));
  }
  if (stroke.filled) {
    distance = std::min(distance, ToSegment(point, stroke.points.back(), stroke.points.front()));
    if (IsInside(point, stroke.points)) distance = -distance;
  }
  return distance - stroke.width / 2;
}

float ToSymbol(Vec2 point, std::string_view symbol, float halfSize) {
  float distance = 2;
  for (const Stroke& stroke : Symbols().at(symbol))
    distance = std::min(distance, ToStroke(point / halfSize, stroke));
  return distance * halfSize;
}

Color Lighter(const Color& color, float part) {
  return WithAlpha(Blend(color, Color{}, part), color.a);
}
Color Darker(const Color& color, float part) {
  return WithAlpha(Blend(color, Color{0, 0, 0, 1}, part), color.a);
}

// Paints areas over one another, each with clean edges. Points count from the middle, in units.
class Painter {
 public:
  explicit Painter(Vec2 size)
      : picture(static_cast<int>(std::ceil(size.x * detail)), static_cast<int>(std::ceil(size.y * detail))),
        half(size * 0.5f) {}

  Vec2 Half() const { return half; }

  // `blur` makes the edge that wide, and softer towards the outside.
  template <class Distance>
  void Fill(Distance distance, const Color& top, const Color& bottom, float blur = 1 / detail) {
    for (int y = 0; y < picture.height; ++y) {
      const float height = 1 - (y + 0.5f) / picture.height;
      const Color color = Blend(bottom, top, height);
      for (int x = 0; x < picture.width; ++x) {
        const Vec2 point = Vec2((x + 0.5f) / picture.width, height) * half * 2.0f - half;
        const float cover = glm::clamp(0.5f - distance(point) / blur, 0.0f, 1.0f);
        if (cover > 0) Lay(picture.At(x, y), color, color.a * (blur > 1 ? cover * cover : cover));
      }
    }
  }

  const Bitmap& Result() const { return picture; }

 private:
  static void Lay(std::uint8_t* pixel, const Color& color, float cover) {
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

void PaintPanel(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(RoundedBox(half, 10), Darker(shape.color, 0.55f), Darker(shape.color, 0.65f));
  painter.Fill(RoundedBox(half - 1.0f, 9), Lighter(shape.color, 0.32f), Lighter(shape.color, 0.14f));
  painter.Fill(RoundedBox(half - 2.25f, 7.75f), Lighter(shape.color, 0.07f), Darker(shape.color, 0.12f));
}

void PaintButton(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  painter.Fill(RoundedBox(half, 9), Darker(shape.color, 0.45f), Darker(shape.color, 0.55f));
  painter.Fill(RoundedBox(half - Vec2(1, 2), 8, {0, 1}), Lighter(shape.color, 0.45f),
               Lighter(shape.color, 0.1f));
  painter.Fill(RoundedBox(half - Vec2(2, 3), 7, {0, 0.75f}), Lighter(shape.color, 0.16f),
               Darker(shape.color, 0.14f));
}

void PaintBar(Painter& painter, const Shape& shape) {
  const Vec2 half = painter.Half();
  const float radius = std::min(half.x, half.y);
  painter.Fill(RoundedBox(half, radius), Darker(shape.color, 0.5f), Darker(shape.color, 0.5f));
  painter.Fill(RoundedBox(half - 1.0f, radius - 1), Lighter(shape.color, 0.25f), Darker(shape.color, 0.15f));
}

void PaintPlate(Painter& painter, const Shape& shape) {
  painter.Fill(RoundedBox(painter.Half(), 6), shape.color, shape.color);
}

void PaintPlain(Painter& painter, const Shape& shape) {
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
  const float symbolSize = size * 0.68f;
  const auto symbol = [&](Vec2 point) { return ToSymbol(point, shape.symbol, symbolSize); };
  const Color shadow{0, 0, 0, 0.45f * shape.color.a};
  painter.Fill([&](Vec2 point) { return symbol(point + Vec2(0, size * 0.06f)); }, shadow, shadow,
               size * 0.12f);
  painter.Fill(symbol, Lighter(shape.color, 0.9f), Lighter(shape.color, 0.55f));
}

struct Kind {
  void (*paint)(Painter& painter, const Shape& shape);
  float side = 0; // of the picture that is stretched; 0 when it is drawn as large as the sprite
  float border = 0; // that keeps its width
};

const std::map<std::string_view, Kind>& Kinds() {
  static const std::map<std::string_view, Kind> kinds{
      {"panel", {PaintPanel, 32, 12}}, {"button", {PaintButton, 32, 12}},
      {"bar", {PaintBar, 24, 11}},     {"plate", {PaintPlate, 16, 7}},
      {"plain", {PaintPlain, 4, 1}},   {"disc", {PaintDisc}},
      {"glow", {PaintGlow}},           {"icon", {PaintIcon}},
  };
  return kinds;
}

void PaintSymbol(Painter& painter, const Shape& shape) {
  const float size = std::min(painter.Half().x, painter.Half().y);
  const auto symbol = [&](Vec2 point) { return ToSymbol(point, shape.kind, size); };
  painter.Fill(symbol, Lighter(shape.color, 0.15f), Darker(shape.color, 0.1f));
}

// Stable from run to run, unlike std::hash.
std::uint32_t HashOf(std::string_view text) {
  std::uint32_t hash = 2166136261;
  for (const char letter : text) hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619;
  return hash ^ (hash >> 15);
}

} // namespace

bool IsShape(std::string_view kind) {
  return Kinds().contains(kind) || IsSymbol(kind);
}

bool IsSymbol(std::string_view symbol) {
  return Symbols().contains(symbol);
}

Shape GuessShape(std::string_view name, Vec2 size) {
  constexpr int hues = 12;
  const std::uint32_t hash = HashOf(name);
  const std::string symbol(things[(hash / hues) % std::size(things)]);
  const float longSide = std::max(size.x, size.y), shortSide = std::min(size.x, size.y);
  const bool isIcon = longSide <= 160 && longSide < 1.5f * shortSide;
  if (!isIcon) return {"panel", symbol, FromHue(0.62f, 0.45f, 0.32f), size};
  return {"icon", symbol, FromHue(static_cast<float>(hash % hues) / hues, 0.6f, 0.75f), size};
}

AtlasSprite DrawShape(const Shape& shape) {
  static TexturePages pages;
  static std::map<std::string, TexturePart> drawn;
  const auto kind = Kinds().find(shape.kind);
  const Kind look = kind == Kinds().end() ? Kind{PaintSymbol} : kind->second;
  const float shrink = std::min(1.0f, largestIcon / std::max(shape.size.x, shape.size.y));
  const Vec2 size = look.side > 0 ? Vec2(look.side) : glm::max(glm::ceil(shape.size * shrink), 1.0f);
  const std::string key = fmt::format("{} {} {} {} {} {} {} {}", shape.kind, shape.symbol, shape.color.r,
                                      shape.color.g, shape.color.b, shape.color.a, size.x, size.y);
  const auto [part, isNew] = drawn.try_emplace(key);
  if (isNew) {
    Painter painter(size);
    look.paint(painter, shape);
    part->second = pages.Add(painter.Result());
  }
  return {part->second, shape.size, {look.border, look.border, look.border, look.border}, size, {}};
}
