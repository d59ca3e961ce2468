/*
 * Measures how well text stands out from what lies behind it. ColorAt lets the widgets under a
 * pixel draw into a canvas, then works out by itself what the resulting triangles show there,
 * without the graphics card. ContrastOf takes such a background colour and compares it with the
 * colours of a label's letters by means of Contrast.
 */
#include "app/developer/contrast.h"

#include "engine/drawing/canvas.h"
#include "engine/widgets/label.h"

namespace {

// Returns the weights of the triangle's corners at that point, or `nullopt` if the point is outside.
std::optional<Vec3> WeightsAt(Vec2 point, std::span<const Canvas::Vertex, 3> corners) {
  // Each weight is the ratio of two cross products. For corners (0,0), (4,0), (0,4) and the point
  // (1,1), the area term is 16, b and c are 4/16, and the weights are 0.5, 0.25 and 0.25.
  const Vec2 a(corners[0].position), ab = Vec2(corners[1].position) - a, ac = Vec2(corners[2].position) - a;
  const Vec2 way = point - a;
  const float area = ab.x * ac.y - ab.y * ac.x;
  if (area == 0) return std::nullopt;
  const float b = (way.x * ac.y - way.y * ac.x) / area, c = (ab.x * way.y - ab.y * way.x) / area;
  // Points on an edge count as inside, so a point on a quad's diagonal lies in both halves.
  return b < 0 || c < 0 || b + c > 1 ? std::nullopt : std::optional(Vec3(1 - b - c, b, c));
}

Vec4 Unpacked(const std::uint8_t* color) {
  return Vec4(color[0], color[1], color[2], color[3]) / 255.0f;
}

// Returns the triangle's colour there, multiplied by its alpha.
Vec4 PaintAt(Vec3 weights, std::span<const Canvas::Vertex, 3> corners, const Bitmap& picture) {
  Vec4 color(0);
  Vec2 place(0);
  for (int i = 0; i < 3; ++i) {
    color += weights[i] * Unpacked(reinterpret_cast<const std::uint8_t*>(&corners[i].color));
    place += weights[i] * corners[i].texture;
  }
  // A texture coordinate of 1 would give the pixel just past the edge, so clamp it to the last
  // one.
  const glm::ivec2 pixel = glm::clamp(glm::ivec2(place * Vec2(picture.width, picture.height)), glm::ivec2(0),
                                      glm::ivec2(picture.width - 1, picture.height - 1));
  const Vec4 texel = Unpacked(picture.At(pixel.x, pixel.y));
  return color * Vec4(Vec3(texel) * texel.a, texel.a);
}

// Undoes the sRGB curve before weighting, because only linear light can be added up. The weights
// sum to 1, so white gives 1 and black 0.
float Luminance(const Color& color) {
  const auto linear = [](float part) {
    return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
  };
  return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}

} // namespace

Color ColorAt(Vec2 pixel, std::span<const InterfaceView::Sight> pictures) {
  Canvas canvas;
  for (const InterfaceView::Sight& sight : pictures) {
    if (sight.Clipped(sight.Box()).Contains(pixel)) sight.widget->Draw(canvas, sight.toPixels, sight.tint);
  }
  Vec4 color(0);
  std::span<const Canvas::Vertex> rest = canvas.Vertices();
  for (const Canvas::Batch& batch : canvas.Batches()) {
    // The vertices of all batches follow one another, so `rest` must move on by four for each
    // quad, even if the quad isn't hit.
    for (std::size_t quad = 0; quad < batch.quads; ++quad, rest = rest.subspan(4)) {
      // A quad's corners go round it, so both halves begin at its first one.
      for (const auto& half :
           {std::array{rest[0], rest[1], rest[2]}, std::array{rest[0], rest[2], rest[3]}}) {
        const auto weights = batch.texture ? WeightsAt(pixel, half) : std::nullopt;
        if (!weights) continue;
        const Vec4 paint = PaintAt(*weights, half, batch.texture->picture);
        // Colours are multiplied by alpha here. Paint (0.5, 0, 0, 0.5) over opaque blue (0, 0, 1,
        // 1) gives (0.5, 0, 0.5, 1).
        color = paint + color * (1 - paint.a);
        // Stop after the first half that is hit, or a pixel on the diagonal would be painted
        // twice.
        break;
      }
    }
  }
  // Divide the alpha out again, except where nothing was painted, because that would divide by
  // zero.
  return color.a > 0 ? Color{color.r / color.a, color.g / color.a, color.b / color.a, color.a}
                     : Color{0, 0, 0, 0};
}

float Contrast(const Color& one, const Color& other) {
  const auto [darker, brighter] = std::minmax({Luminance(one), Luminance(other)}); // by value
  // The added 0.05 keeps black from dividing by zero: white on black gives 1.05 / 0.05 = 21.
  return (brighter + 0.05f) / (darker + 0.05f);
}

float ContrastOf(const Label& label, const Color& behind) {
  const TextLayout& layout = label.Layout();
  const auto onTop = [&](const Color& color) {
    return Blend(behind, WithAlpha(color, 1), color.a * label.color.a);
  };
  const Color outline = onTop(layout.outline);
  std::vector<float> contrasts;
  for (const TextLayout::Letter& letter : layout.letters) {
    // A letter can have a gradient, so the middle between its bottom and top colour stands for it.
    const Color shown = onTop(Blend(letter.bottom, letter.top, 0.5f));
    contrasts.push_back(std::max(Contrast(shown, behind), Contrast(shown, outline)));
  }
  // With an even number of letters, this is the upper of the two middle values: for four, the
  // third smallest.
  const auto middle = contrasts.begin() + std::ssize(contrasts) / 2;
  std::ranges::nth_element(contrasts, middle);
  return *middle;
}
