#pragma once
#include <array>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/enum_names.h"
#include "engine/drawing/texture_pages.h"

// Any four corners with the part of a texture that lies between them: bottom left, top left, top right,
// bottom right.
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

// A picture of an atlas.
struct AtlasSprite {
  TexturePart part;
  Vec2 size; // its natural one
  Border border; // keeps its width when the sprite is stretched
  Vec2 pictureSize; // the picture's own, of which the border is a part
  Color color;
};

// From one edge to the other, or from the top around the middle.
NAMED_ENUM(FillWay, int, Right, Left, Up, Down, Clockwise, Counterclockwise)

struct SpriteStyle {
  Color top{}, bottom{};
  bool flipX = false, flipY = false;
  FillWay fillWay = FillWay::Right;
  bool keepAspect = false; // it is as large as fits, in the middle of its place
  float fill = 1; // how much of it is seen, 0 to 1
};

std::vector<Quad> SpriteQuads(const AtlasSprite& sprite, const Rect& room, const SpriteStyle& style = {});
