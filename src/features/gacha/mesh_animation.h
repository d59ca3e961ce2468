#pragma once
#include "engine/scene/kind.h"

class Model;

// Moves the two textures that veil the light in a model's material, so that the light flickers.
class MeshAnimation : public Component {
 public:
  NAMED_MEMBER_ENUM(OFFSET_DIRECTION, int, MINUS, PLUS)

  static void Describe(Kind<MeshAnimation>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Moves the textures back to where they begin.
  void Init();

  Vec4 NORMAL_VALUE{1, 1, 0, 0}, MASK_VALUE{1, 1, 0, 0}; // scale, and the offset at the start
  OFFSET_DIRECTION Normal_OffsetX_Direction{}, Normal_OffsetY_Direction{};
  OFFSET_DIRECTION Mask_OffsetX_Direction{}, Mask_OffsetY_Direction{};
  // Hundredths of the texture's size for each 1/60 second.
  float Normal_OffsetX_Speed = 0, Normal_OffsetY_Speed = 0, Mask_OffsetX_Speed = 0, Mask_OffsetY_Speed = 0;

 private:
  void Show(std::string_view veil, const Vec4& value, Vec2 drifted) const;

  Ref<Model> transformMesh;
  Vec2 normal{0}, mask{0}; // distance that each texture has moved
};
