#pragma once
#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

// Scales its object with the screen's shape, against a design of 16 to 9.
class UI_Resolution : public Component {
 public:
  NAMED_MEMBER_ENUM(ResolutionType, std::int32_t, None, Width, Height, Entire)

  static inline bool init = false;
  static inline float rate = 1; // above 1 on wider screens

  static void Describe(Kind<UI_Resolution>& kind);
  static void Init();
  // Factors by which windows adapt their own layouts.
  static float& x() { return Ready(_x); }
  static float& y() { return Ready(_y); }

  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

  ResolutionType resolution_type = ResolutionType::None;

 private:
  static float& Ready(float& factor);

  static inline float _x = 1, _y = 1;
};
