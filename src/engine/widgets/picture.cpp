/*
 * Draws a part of a texture into the widget's rectangle, with `area` choosing the part in
 * fractions and `style` controlling the flips, aspect and fill.
 */
#include "engine/widgets/picture.h"

#include "engine/drawing/canvas.h"

COMPONENT(Picture);

void Picture::Describe(Kind<Picture>& kind) {
  kind.Extends<Widget>();
  kind.Name("picture");
  kind.Member("texture", &Picture::texture);
  kind.Property(
      "area",
      [](const Picture& from) { return Vec4(from.area.x, from.area.y, from.area.width, from.area.height); },
      [](Picture& to, const Vec4& area) { to.area = {area.x, area.y, area.z, area.w}; });
  kind.Member("flipX", &Picture::style, &SpriteStyle::flipX);
  kind.Member("flipY", &Picture::style, &SpriteStyle::flipY);
  kind.Member("keepAspect", &Picture::style, &SpriteStyle::keepAspect);
  kind.Property("fill", &Picture::Fill, &Picture::SetFill);
  kind.Member("fillWay", &Picture::style, &SpriteStyle::fillWay);
}

// Measures the whole texture, even if `area` shows less of it.
Vec2 Picture::NaturalSize() const {
  return texture ? Vec2(texture->picture.width, texture->picture.height) : Vec2(0);
}

void Picture::Draw(Canvas& canvas, const Mat4& place, const Color& tint) const {
  if (!texture) return;
  // The part's size is in texture pixels: a texture of 200 by 100 with an area 0.5 wide and 1 high
  // gives 100 by 100.
  const AtlasSprite part{
      {texture, area}, NaturalSize() * Vec2(area.width, area.height), {}, NaturalSize(), {}};
  canvas.Add(SpriteQuads(part, LocalRect(), style), texture, place, tint * color);
}
