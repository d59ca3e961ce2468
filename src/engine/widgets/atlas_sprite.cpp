/*
 * Turns a sprite, a rectangle and a style into coloured quads with texture positions. SpriteQuads
 * first finds the place to fill, then builds the quads either with Slice, which keeps the borders
 * from stretching, or with Sector for a partly filled circle. Crop, Flip and Paint then change
 * these quads in place, and their order matters. Positions grow upward but texture positions grow
 * downward, so both builders turn the vertical axis around.
 */
#include "engine/widgets/atlas_sprite.h"

namespace {

// Positions where a sprite is cut along one axis, and the matching positions in the texture.
struct Cuts {
  std::array<float, 4> place, texture;
};

// Cuts the sprite into three parts. The outer parts keep their size, unless both don't fit.
Cuts Cut(float start, float length, float first, float last, float natural, float textureStart,
         float textureLength) {
  // If the outer parts don't fit, both shrink by the same factor. With a length of 30 and borders
  // of 20 and 40, the scale is 0.5, so they become 10 and 20 long and nothing is left for the
  // middle.
  const float scale = first + last > length ? length / (first + last) : 1;
  // Texture length per pixel of the picture. The cuts in the texture ignore `scale`, so a shrunken
  // border still shows its whole picture.
  const float unit = natural > 0 ? textureLength / natural : 0;
  return {{start, start + first * scale, start + length - last * scale, start + length},
          {textureStart, textureStart + first * unit, textureStart + textureLength - last * unit,
           textureStart + textureLength}};
}

// Lists the corners in the order that Quad prescribes, which Crop relies on. The colours stay
// empty until Paint.
Quad Between(const Cuts& x, const Cuts& y, int column, int row) {
  const auto corner = [&](int i, int j) {
    return Quad::Corner{{x.place[i], y.place[j]}, {x.texture[i], y.texture[j]}, {}};
  };
  return {
      {corner(column, row), corner(column, row + 1), corner(column + 1, row + 1), corner(column + 1, row)}};
}

std::vector<Quad> Slice(const AtlasSprite& sprite, const Rect& place) {
  const Border& border = sprite.border;
  const Rect& area = sprite.part.area;
  const Cuts x =
      Cut(place.x, place.width, border.left, border.right, sprite.pictureSize.x, area.x, area.width);
  // Starts at the lower edge of the area and goes back by its height. An area from 0.5 to 0.75 is
  // cut from 0.75 down to 0.5.
  const Cuts y = Cut(place.y, place.height, border.bottom, border.top, sprite.pictureSize.y,
                     area.y + area.height, -area.height);
  std::vector<Quad> quads;
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      // Leaves out empty parts: without borders, only the middle one remains. Crop also needs
      // this, because it divides by the size of each quad.
      if (x.place[column] < x.place[column + 1] && y.place[row] < y.place[row + 1]) {
        quads.push_back(Between(x, y, column, row));
      }
    }
  }
  return quads;
}

// Mirrors the positions at the middle of the whole place and leaves the texture positions as they
// are, which mirrors the picture. Between 10 and 30, a corner at 10 moves to 30.
void Flip(std::vector<Quad>& quads, const Rect& place, bool flipX, bool flipY) {
  for (Quad& quad : quads) {
    for (auto& [position, texture, color] : quad.corners) {
      if (flipX) position.x = 2 * place.Center().x - position.x;
      if (flipY) position.y = 2 * place.Center().y - position.y;
    }
  }
}

// The way names the direction of growth, so the part starts at the opposite edge. With a width of
// 100 and a fill of 0.25, Left gives the part from 75 to 100.
Rect FilledPart(const Rect& place, FillWay way, float fill) {
  const float width = place.width * fill, height = place.height * fill;
  switch (way) {
    case FillWay::Left:
      return {place.Right() - width, place.y, width, place.height};
    case FillWay::Up:
      return {place.x, place.y, place.width, height};
    case FillWay::Down:
      return {place.x, place.Top() - height, place.width, height};
    default:
      return {place.x, place.y, width, place.height};
  }
}

// Cuts off everything outside of `seen`. Only works for upright rectangles.
void Crop(std::vector<Quad>& quads, const Rect& seen) {
  for (Quad& quad : quads) {
    // These must be copies, because the loop below overwrites the corners.
    const Quad::Corner low = quad.corners[0], high = quad.corners[2];
    const Vec2 texturePerUnit = (high.texture - low.texture) / (high.position - low.position);
    for (auto& [position, texture, color] : quad.corners) {
      position = glm::clamp(position, Vec2(seen.x, seen.y), Vec2(seen.Right(), seen.Top()));
      // Moves the texture position along with the cut, so the picture isn't squeezed. If a quad
      // from 0 to 100 shows the texture from 0 to 0.5 and is cut at 25, its texture ends at 0.125.
      texture = low.texture + (position - low.position) * texturePerUnit;
    }
  }
  // Clamping moves both sides of a quad outside of `seen` to the same edge, so an exact comparison
  // finds it.
  std::erase_if(quads, [](const Quad& quad) {
    return quad.corners[0].position.x == quad.corners[2].position.x ||
           quad.corners[0].position.y == quad.corners[2].position.y;
  });
}

// Returns the point where a ray from the middle reaches the edge of a square from -1 to 1. `turns` is
// clockwise from the top.
Vec2 OnEdge(float turns) {
  const float angle = turns * glm::two_pi<float>();
  const Vec2 direction(std::sin(angle), std::cos(angle));
  // Dividing by the larger part stretches the direction to the edge: an eighth of a turn, about
  // (0.71, 0.71), becomes the corner (1, 1). Sine and cosine are never both zero.
  return direction / std::max(std::abs(direction.x), std::abs(direction.y));
}

std::vector<Quad> Sector(const AtlasSprite& sprite, const Rect& place, float fill, bool clockwise) {
  const Rect& area = sprite.part.area;
  const auto corner = [&](Vec2 point) {
    // Mirrors the point before both positions are computed from it, so the sector grows the other
    // way but the picture isn't mirrored.
    if (!clockwise) point.x = -point.x;
    const Vec2 part = point * 0.5f + 0.5f;
    return Quad::Corner{Vec2(place.x, place.y) + part * Vec2(place.width, place.height),
                        Vec2(area.x, area.y) + Vec2(part.x, 1 - part.y) * Vec2(area.width, area.height),
                        {}};
  };
  std::vector<Quad> quads;
  for (const float start : {0.0f, 0.25f, 0.5f, 0.75f}) {
    if (fill <= start) break;
    // Each quarter contains one corner of the square.
    const float end = std::min(fill, start + 0.25f), middle = std::min(end, start + 0.125f);
    quads.push_back({{corner({0, 0}), corner(OnEdge(start)), corner(OnEdge(middle)), corner(OnEdge(end))}});
  }
  return quads;
}

void Paint(std::vector<Quad>& quads, const AtlasSprite& sprite, const Rect& place, const SpriteStyle& style) {
  const Color top = style.top * sprite.color, bottom = style.bottom * sprite.color;
  for (Quad& quad : quads) {
    for (auto& [position, texture, color] : quad.corners) {
      // The gradient spans the whole place and not just the filled part, so a bar keeps its
      // colours while it fills.
      color = Blend(bottom, top, (position.y - place.y) / place.height);
    }
  }
}

Rect Fitted(Vec2 natural, const Rect& room) {
  if (natural.x <= 0 || natural.y <= 0) return room;
  // The smaller factor makes both sides fit: 200 x 100 in a room of 100 x 100 becomes 100 x 50.
  const Vec2 size = natural * std::min(room.width / natural.x, room.height / natural.y);
  const Vec2 corner = room.Center() - size / 2.0f;
  return {corner.x, corner.y, size.x, size.y};
}

} // namespace

std::vector<Quad> SpriteQuads(const AtlasSprite& sprite, const Rect& room, const SpriteStyle& style) {
  const Rect place = style.keepAspect ? Fitted(sprite.size, room) : room;
  const float fill = glm::clamp(style.fill, 0.0f, 1.0f);
  // Paint divides by the height and Crop by the size of the quads, so an empty place must end
  // here.
  if (fill <= 0 || place.width <= 0 || place.height <= 0) return {};
  const bool turns = style.fillWay == FillWay::Clockwise || style.fillWay == FillWay::Counterclockwise;
  const bool isSector = turns && fill < 1;
  std::vector<Quad> quads =
      isSector ? Sector(sprite, place, fill, style.fillWay == FillWay::Clockwise) : Slice(sprite, place);
  if (!turns && fill < 1) Crop(quads, FilledPart(place, style.fillWay, fill));
  // Comes after Crop, which needs the first corner at the bottom left. It also mirrors the filled
  // part: with `flipX`, a fill to the right starts at the right edge. Paint comes last, so that
  // flipping doesn't turn the gradient around.
  Flip(quads, place, style.flipX, style.flipY);
  Paint(quads, sprite, place, style);
  return quads;
}
