#pragma once
#include <array>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/enum_names.h"
#include "engine/drawing/texture_pages.h"

// Any four corners, and the part of a texture between them. The order is bottom left, top left, top
// right, bottom right.
struct Quad {
  struct Corner {
    Vec2 position, texture;
    Color color;
  };
  std::array<Corner, 4> corners;
};

struct Border {
  float left = 0, bottom = 0, right = 0, top = 0;
};

// A sprite of an atlas.
struct AtlasSprite {
  TexturePart part;
  Vec2 size; // natural size
  Border border; // part that keeps its width when the sprite is stretched
  Vec2 pictureSize; // size of the picture to which `border` refers
  Color color;
};

// Direction in which a sprite is filled: from one edge to the other, or around the middle,
// starting at the top.
NAMED_ENUM(FillWay, int, Right, Left, Up, Down, Clockwise, Counterclockwise)

struct SpriteStyle {
  Color top{}, bottom{};
  bool flipX = false, flipY = false;
  FillWay fillWay = FillWay::Right;
  // Makes the sprite as large as possible without distorting it, in the middle of its rectangle.
  bool keepAspect = false;
  float fill = 1; // visible part of the sprite, 0 to 1
};

std::vector<Quad> SpriteQuads(const AtlasSprite& sprite, const Rect& room, const SpriteStyle& style = {});
