/*
 * Turns quads and text into vertices in clip coordinates, grouped into batches that can each be
 * drawn in one call. Look must come before the shapes, because each vertex is transformed as it is
 * added. Every quad adds to its batch's count and four vertices to the common list, and both must
 * stay in step, since a batch doesn't store where its vertices begin. Clip areas form a stack
 * whose top applies to new shapes.
 */
#include "engine/drawing/canvas.h"

#include <limits>

#include "engine/drawing/font.h"

namespace {

// Puts red in the lowest byte and multiplies the colours by alpha. A glowing shape stores alpha 0,
// so blending adds its light and takes nothing from the picture behind it.
std::uint32_t Pack(const Color& color, bool glows) {
  const float alpha = glm::clamp(color.a, 0.0f, 1.0f);
  const auto part = [](float value) {
    // Adding 0.5 rounds to the nearest step: 0.5 gives 128.
    return static_cast<std::uint32_t>(glm::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
  };
  return part(color.r * alpha) | part(color.g * alpha) << 8 | part(color.b * alpha) << 16 |
         (glows ? 0 : part(alpha) << 24);
}

// Fraction of the letter's size.
constexpr float outlineWidth = 0.08f;

} // namespace

// Calculates the position of letters on the screen. Upright text is placed on whole pixels,
// so that it is sharp.
class Canvas::Pen {
 public:
  Pen(const Mat4& transform, Vec2 anchor, Vec2 pixels, float fontSize) : anchor(anchor) {
    const Vec4 origin = transform * Vec4(anchor, 0, 1);
    // The first two columns of the matrix tell how far one unit to the right or up moves a point
    // in clip space. Dividing by w and scaling by half the picture gives pixels.
    const Vec2 right = Vec2(transform[0]) * pixels * 0.5f / origin.w;
    const Vec2 up = Vec2(transform[1]) * pixels * 0.5f / origin.w;
    pixelsPerUnit = glm::length(up);
    start = (Vec2(origin) / origin.w + 1.0f) * pixels * 0.5f;
    const float size = fontSize * pixelsPerUnit;
    // Use only few sizes for large letters, or a growing text would need a new picture in each frame.
    const float step = size < 24 ? 0.5f : size < 64 ? 1 : 16;
    // For example, size 20.3 uses a picture of 20.5, and size 100 one of 96.
    imageSize = std::round(size / step) * step;
    // Sharp text needs a view without perspective along the text and equal scales without
    // rotation, within one percent. Its pictures are then drawn at their own size, pixel for
    // pixel.
    isSharp = size < 64 && transform[0].w == 0 && transform[1].w == 0 &&
              glm::distance(right, Vec2(up.y, 0)) < 0.01f * up.y;
    imageScale = isSharp ? 1 : size / imageSize;
  }

  // A transform with w 0 at the anchor gives an infinite or undefined size, which this refuses.
  bool CanWrite() const { return imageSize >= 1 && std::isfinite(imageSize); }
  float ImageSize() const { return imageSize; }

  Rect Place(Vec2 pen, const GlyphImage& image) const {
    Vec2 corner = pen * pixelsPerUnit + image.offset * imageScale;
    // Rounds the corner's place on the screen, not its distance from the anchor, which may itself
    // lie between pixels.
    if (isSharp) corner = glm::round(start + corner) - start;
    const Vec2 position = anchor + corner / pixelsPerUnit, size = image.size * imageScale / pixelsPerUnit;
    return {position.x, position.y, size.x, size.y};
  }

 private:
  Vec2 anchor, start;
  float pixelsPerUnit = 0, imageSize = 0, imageScale = 1;
  bool isSharp = false;
};

void Canvas::Look(const Mat4& viewProjection, Vec2 size, bool withDepth) {
  camera = viewProjection;
  pixels = size;
  hasDepth = withDepth;
}

void Canvas::AddVertex(const Vec4& position, Vec2 texture, std::uint32_t color) {
  // Without depth, use 0, so that no shape is cut off for being too near or too far away.
  vertices.push_back({{position.x, position.y, hasDepth ? position.z : 0, position.w}, texture, color});
}

Canvas::Batch& Canvas::BatchFor(const TexturePtr& texture) {
  const std::optional<Clip> clip = clips.empty() ? std::nullopt : std::optional(clips.back());
  // Only the last batch can grow. Adding to an earlier one with the same texture would draw the
  // shape beneath those added since.
  if (batches.empty() || batches.back().texture != texture || batches.back().clip != clip ||
      batches.back().hasDepth != hasDepth) {
    batches.push_back({texture, clip, hasDepth, 0});
  }
  return batches.back();
}

void Canvas::Add(std::span<const Quad> quads, const TexturePtr& texture, const Mat4& place, const Color& tint,
                 bool glows) {
  if (quads.empty() || tint.a <= 0) return;
  const Mat4 transform = camera * place;
  BatchFor(texture).quads += quads.size();
  for (const Quad& quad : quads) {
    for (const auto& [position, part, color] : quad.corners) {
      AddVertex(transform * Vec4(position, 0, 1), part, Pack(color * tint, glows));
    }
  }
}

void Canvas::Add(const TextLayout& text, Vec2 anchor, const Mat4& place, const Color& tint) {
  const Mat4 transform = camera * place;
  const Pen pen(transform, anchor, pixels, text.fontSize);
  if (!pen.CanWrite() || tint.a <= 0) return;
  // The outline goes first, so that the letters cover its inner part. It is at least one pixel
  // wide; at size 20 it is 1.6.
  if (text.outline.a > 0) Write(text, pen, transform, tint, std::max(1.0f, pen.ImageSize() * outlineWidth));
  Write(text, pen, transform, tint, 0);
}

void Canvas::Write(const TextLayout& text, const Pen& pen, const Mat4& transform, const Color& tint,
                   float outline) {
  Font& font = InterfaceFont(text.bold);
  for (const TextLayout::Letter& letter : text.letters) {
    // This reference only lasts until the next call of Image, which may empty the font's cache.
    const GlyphImage& image = font.Image(letter.code, pen.ImageSize(), outline);
    // Blanks have no texture. They must be skipped before the batch counts a quad.
    if (!image.part.texture) continue;
    ++BatchFor(image.part.texture).quads;
    const Rect rect = pen.Place(letter.pen, image);
    const Rect& area = image.part.area;
    // `height` is in pixels above the base line. Letters reach one eighth of their size below it.
    const auto color = [&](float height) {
      if (outline > 0) return Pack(text.outline * tint, false);
      // A picture keeps its own colours and takes only the alpha from the letter.
      if (image.isPicture) return Pack(WithAlpha({}, letter.top.a) * tint, false);
      if (letter.top == letter.bottom) return Pack(letter.top * tint, false);
      // The blend runs from the lowest to the highest point of a letter: at size 32, height -4
      // gives 0 and height 28 gives 1.
      return Pack(Blend(letter.bottom, letter.top, height / pen.ImageSize() + 0.125f) * tint, false);
    };
    const auto corner = [&](float x, float y, float u, float v, std::uint32_t packed) {
      AddVertex(transform * Vec4(x, y, 0, 1), {u, v}, packed);
    };
    const std::uint32_t low = color(image.offset.y), high = color(image.offset.y + image.size.y);
    // The lower corners take the far end of the texture area, because pictures store their top row
    // first.
    corner(rect.x, rect.y, area.x, area.Top(), low);
    corner(rect.x, rect.Top(), area.x, area.y, high);
    corner(rect.Right(), rect.Top(), area.Right(), area.y, high);
    corner(rect.Right(), rect.y, area.Right(), area.Top(), low);
  }
}

void Canvas::PushClip(const Rect& area, const Mat4& place, Vec2 softness) {
  const Mat4 transform = camera * place;
  // Starting from the opposite extremes, the four corners shrink this to the upright box around
  // the area, even if `place` turns it.
  Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
  for (const Vec2& corner : {Vec2(area.x, area.y), Vec2(area.x, area.Top()), Vec2(area.Right(), area.y),
                             Vec2(area.Right(), area.Top())}) {
    const Vec4 seen = transform * Vec4(corner, 0, 1);
    const Vec2 onScreen = (Vec2(seen) / seen.w + 1.0f) * 0.5f;
    low = glm::min(low, onScreen);
    high = glm::max(high, onScreen);
  }
  const Rect clip{low.x, low.y, high.x - low.x, high.y - low.y};
  // The previous clip already lies inside all earlier ones, so one intersection is enough.
  // Softness is scaled from the area's units to the screen: 20 of 200 units, on an area half as
  // wide as the screen, gives 0.05.
  clips.push_back({clips.empty() ? clip : Intersection(clips.back().area, clip),
                   softness * (high - low) / glm::max(Vec2(area.width, area.height), 1.0f)});
}

void Canvas::Clear() {
  vertices.clear();
  batches.clear();
  clips.clear();
}
