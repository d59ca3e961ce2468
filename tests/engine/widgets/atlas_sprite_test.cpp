/*
 * Checks the quads that a sprite is drawn with: how a border divides it, how much of it is shown
 * when partly filled, and how flipping and shading reach the corners. SpriteQuads needs no texture
 * for this, so the sprites have a null one. Whole and Area reduce a list of quads to an extent and
 * a surface, and a fill has to match in both.
 */
#include "engine/widgets/atlas_sprite.h"

#include <gtest/gtest.h>

namespace {

// 40 x 40; the outer 10 on each side aren't stretched.
const AtlasSprite frame{{nullptr, {0, 0, 1, 1}}, {40, 40}, {10, 10, 10, 10}, {40, 40}, {}};
const AtlasSprite plain{{nullptr, {0, 0, 1, 1}}, {40, 40}, {}, {40, 40}, {}};

struct Span {
  Vec2 low, high, textureLow, textureHigh;
};

// The limits start inside out, so the first corner replaces them all. An empty list leaves them
// that way.
Span Whole(const std::vector<Quad>& quads) {
  Span span{Vec2(1e9f), Vec2(-1e9f), Vec2(1e9f), Vec2(-1e9f)};
  for (const Quad& quad : quads) {
    for (const auto& corner : quad.corners) {
      span.low = glm::min(span.low, corner.position);
      span.high = glm::max(span.high, corner.position);
      span.textureLow = glm::min(span.textureLow, corner.texture);
      span.textureHigh = glm::max(span.textureHigh, corner.texture);
    }
  }
  return span;
}

// Adds the signed area between each edge and the x axis. Corners that run clockwise, with y
// upward, give a positive result: (0,0), (0,1), (1,1), (1,0) gives 1. Overlapping quads count
// twice, so overlaps show up as well as gaps.
float Area(const std::vector<Quad>& quads) {
  float area = 0;
  for (const Quad& quad : quads) {
    for (int i = 0; i < 4; ++i) {
      const Vec2 a = quad.corners[i].position, b = quad.corners[(i + 1) % 4].position;
      area += (b.x - a.x) * (a.y + b.y) / 2;
    }
  }
  return area;
}

} // namespace

TEST(AtlasSprite, KeepsTheWidthOfItsBorder) {
  const auto quads = SpriteQuads(frame, {0, 0, 200, 100});
  ASSERT_EQ(quads.size(), 9u);
  const Quad& middle = quads[4];
  EXPECT_EQ(middle.corners[0].position, Vec2(10, 10));
  EXPECT_EQ(middle.corners[2].position, Vec2(190, 90));
  // The border is 10 of 40, a quarter of the texture. Texture y runs downward, so the lower corner
  // has the larger value.
  EXPECT_EQ(middle.corners[0].texture, Vec2(0.25f, 0.75f));
  EXPECT_EQ(middle.corners[2].texture, Vec2(0.75f, 0.25f));
  // If there is too little room, the borders share it.
  EXPECT_EQ(SpriteQuads(frame, {0, 0, 10, 100}).front().corners[2].position, Vec2(5, 10));
  EXPECT_EQ(SpriteQuads(plain, {0, 0, 200, 100}).size(), 1u);
}

TEST(AtlasSprite, ShowsAsMuchAsItIsFilled) {
  const Rect place{0, 0, 100, 100};
  struct Case {
    FillWay way;
    Vec2 low, high;
  };
  // A quarter is shown in each case. Turning fills start at the top: clockwise takes the upper
  // right quarter, counterclockwise the upper left.
  const Case cases[] = {
      {FillWay::Right, {0, 0}, {25, 100}},        {FillWay::Left, {75, 0}, {100, 100}},
      {FillWay::Up, {0, 0}, {100, 25}},           {FillWay::Down, {0, 75}, {100, 100}},
      {FillWay::Clockwise, {50, 50}, {100, 100}}, {FillWay::Counterclockwise, {0, 50}, {50, 100}},
  };
  for (const Case& each : cases) {
    for (const AtlasSprite& sprite : {frame, plain}) {
      const auto quads = SpriteQuads(sprite, place, {.fillWay = each.way, .fill = 0.25f});
      const Span span = Whole(quads);
      EXPECT_LT(glm::distance(span.low, each.low) + glm::distance(span.high, each.high), 0.01f)
          << static_cast<int>(each.way);
      // The extent alone would hide a hole, hence the area: a quarter of 100 x 100. The sign is
      // ignored for a part, but the full sprite below must come out positive.
      EXPECT_NEAR(std::abs(Area(quads)), 2500, 1) << static_cast<int>(each.way);
      EXPECT_TRUE(SpriteQuads(sprite, place, {.fillWay = each.way, .fill = 0}).empty());
      EXPECT_NEAR(Area(SpriteQuads(sprite, place, {.fillWay = each.way, .fill = 1})), 10000, 1);
    }
  }
}

// Flipping exchanges the positions and leaves the texture points with their corners: corner 0
// moves to the right edge, 10 + 100, and keeps texture x 0. Corners 0 and 1 lie at the bottom and
// the top, so they get the two shades.
TEST(AtlasSprite, FlipsAndShades) {
  const auto quads =
      SpriteQuads(plain, {10, 0, 100, 100}, {.top = {1, 0, 0, 1}, .bottom = {0, 0, 1, 1}, .flipX = true});
  const auto& corner = quads.front().corners[0];
  EXPECT_EQ(corner.position, Vec2(110, 0));
  EXPECT_EQ(corner.texture, Vec2(0, 1));
  EXPECT_EQ(corner.color, (Color{0, 0, 1, 1}));
  EXPECT_EQ(quads.front().corners[1].color, (Color{1, 0, 0, 1}));
}
