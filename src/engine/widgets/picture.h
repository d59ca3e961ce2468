#pragma once
#include "engine/widgets/atlas_sprite.h"
#include "engine/widgets/widget.h"

// Shows a texture, or nothing.
class Picture : public Widget {
 public:
  static void Describe(Kind<Picture>& kind);

  float Fill() const { return style.fill; }
  void SetFill(float part) { style.fill = glm::clamp(part, 0.0f, 1.0f); }

  Vec2 NaturalSize() const override;
  void Draw(Canvas& canvas, const Mat4& place, const Color& tint) const override;

  std::shared_ptr<Texture> texture;
  Rect area{0, 0, 1, 1}; // part of the texture that is shown, in fractions; y grows downward
  SpriteStyle style;
};
