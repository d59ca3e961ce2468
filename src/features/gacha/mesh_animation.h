#pragma once
#include "engine/scene/kind.h"

class Model;

// Lets the two veils of its model's material drift, so that the light behind them flickers.
class MeshAnimation : public Component {
 public:
  NAMED_MEMBER_ENUM(OFFSET_DIRECTION, int, MINUS, PLUS)

  static void Describe(Kind<MeshAnimation>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // The veils where they begin.
  void Init();

  Vec4 NORMAL_VALUE{1, 1, 0, 0}, MASK_VALUE{1, 1, 0, 0}; // tiling, and the offset at the beginning
  OFFSET_DIRECTION Normal_OffsetX_Direction{}, Normal_OffsetY_Direction{};
  OFFSET_DIRECTION Mask_OffsetX_Direction{}, Mask_OffsetY_Direction{};
  // In hundredths of the picture, sixty times a second.
  float Normal_OffsetX_Speed = 0, Normal_OffsetY_Speed = 0, Mask_OffsetX_Speed = 0, Mask_OffsetY_Speed = 0;

 private:
  void Show(std::string_view veil, const Vec4& value, Vec2 drifted) const;

  Ref<Model> transformMesh;
  Vec2 normal{0}, mask{0}; // how far each has drifted
};
