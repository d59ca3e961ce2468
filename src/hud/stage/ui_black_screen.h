#pragma once
#include "engine/scene/object.h"

// Covers the whole screen. In a scene without one, the getters return "hidden" and "transparent", and the
// setters do nothing.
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
