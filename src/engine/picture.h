/*
 * Extends a widget with a shared texture and a style, which the const methods can read but not
 * replace.
 */
#pragma once
#include "engine/atlas_sprite.h"
#include "engine/widget.h"

// Shows a whole texture, or nothing.
class Picture : public Widget {
 public:
  static void Describe(Kind<Picture>& kind);

  Vec2 NaturalSize() const override;
  void Draw(Canvas& canvas, const Mat4& place, const Color& tint) const override;

  std::shared_ptr<Texture> texture;
  SpriteStyle style;
};
