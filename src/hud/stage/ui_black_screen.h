#pragma once
#include "engine/scene/object.h"

// Covers the whole screen. If a scene has none, it reads as hidden and clear, and nothing can be set.
class UI_BlackScreen : public Component {
 public:
  static inline Ref<UI_BlackScreen> instance;

  static void Describe(Kind<UI_BlackScreen>&) {}
  void OnCreate() override { instance = *this; }

  static bool IsEnabled() { return instance && instance->Object().Active(); }
  static void SetEnabled(bool enabled);
  static float Alpha();
  static void SetAlpha(float alpha);
};
