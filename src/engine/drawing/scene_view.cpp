/*
 * Translates a material's named values into the look of a solid, and adds flat pictures to a
 * canvas: billboards that face the camera, and soft shadows on the ground. Names that a material
 * lacks get a default, so LookOf needs no complete material.
 */
#include "engine/drawing/scene_view.h"

#include <glm/gtx/transform.hpp>

#include "engine/drawing/shape.h"

namespace {

template <class T>
T ValueOr(const Material::Values<T>& values, std::string_view name, const T& otherwise) {
  const auto value = values.find(name);
  return value == values.end() ? otherwise : value->second;
}

} // namespace

SolidLook LookOf(const Material& material) {
  SolidLook look;
  look.color = ValueOr(material.colors, "_Color", {}) * ValueOr(material.colors, "_TintColor", {}) *
               ValueOr(material.colors, "_MainColor", {}) * ValueOr(material.colors, "_effMainColor", {});
  // A power above 1 doesn't make the model more opaque. Opacity 0.5 with power 0.5 leaves a
  // quarter of the alpha.
  look.color.a *= material.opacity * std::min(ValueOr(material.numbers, "_MainPower", 1.0f), 1.0f);
  look.glow = ValueOr(material.colors, "_Emit", look.glow);
  look.gray = ValueOr(material.numbers, "_ColorGray", 0.0f);
  look.picture = ValueOr(material.textures, "_MainTex", {});
  look.veils = {ValueOr(material.textures, "_NormalTex", {}), ValueOr(material.textures, "_MaskTex", {})};
  look.grid = material.keywords.contains("GRID");
  // Without the keyword, "_DestroyValue" has no effect.
  if (material.keywords.contains("USE_BURN_DISSOLVE")) {
    look.dissolved = ValueOr(material.numbers, "_DestroyValue", 0.0f);
  }
  return look;
}

void AddBillboard(Canvas& canvas, const Mat4& view, const AtlasSprite& sprite, Vec3 position, Vec2 size,
                  float turn, const Color& tint, bool glows) {
  // The transpose of a rotation is its inverse, so this turns the picture from the camera's axes
  // to the world's. The view must not contain scaling.
  const Mat4 facing(glm::transpose(glm::mat3(view)));
  const Mat4 place = glm::translate(position) * facing * glm::rotate(glm::radians(turn), forward);
  canvas.Add(SpriteQuads(sprite, {-size.x / 2, -size.y / 2, size.x, size.y}), sprite.part.texture, place,
             tint, glows);
}

void AddShadow(Canvas& canvas, Vec3 ground, float radius, float strength) {
  // Drawn at the first call and shared by all shadows.
  static const AtlasSprite spot = DrawShape({"glow", "", {0, 0, 0, 1}, {32, 32}});
  // Metres above the ground; higher than paving and inlays, or the shadow flickers on them.
  constexpr float lift = 0.035f;
  // Lays the upright picture flat.
  const Mat4 place = glm::translate(ground + up * lift) * glm::rotate(glm::radians(90.0f), right);
  // A radius of 0.5 gives a square 2 metres wide.
  const float reach = radius * 2;
  const Rect area{-reach, -reach, 2 * reach, 2 * reach};
  canvas.Add(SpriteQuads(spot, area), spot.part.texture, place, {1, 1, 1, 0.65f * strength});
}
