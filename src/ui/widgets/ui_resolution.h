#pragma once
#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

// Scales its object by the screen's aspect ratio, compared with 16 to 9.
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

// Clips the panel on its object to the design's width, and to the height that the screen has at that width.
class UI_ResolutionPanel : public Component {
 public:
  static void Describe(Kind<UI_ResolutionPanel>&) {}
  void OnEnable() override { OnFrame(); }
  void OnFrame() override;
};
