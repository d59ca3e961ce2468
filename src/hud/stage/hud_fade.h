#pragma once
#include <span>
#include <vector>

#include "engine/scene/object.h"

class InterfacePart;
class TouchArea;

// Fades parts of a HUD out to make room for a result, and then hides them. They take no touches meanwhile.
class HudFade : public Component {
 public:
  void OnFrame() override;

  // From full opacity, also in the middle of a fade.
  void EventStartDirection(std::span<const Ref<SceneObject>> parts);
  // All is as it was before.
  void Stop();

 private:
  struct Shade {
    Ref<InterfacePart> part;
    float alpha; // its own
  };

  std::vector<Ref<SceneObject>> fading;
  std::vector<Shade> shades;
  std::vector<Ref<TouchArea>> resting;
  float remain_time = 0;
};

// That of a stage.
class UI_ResultDirection : public HudFade {
 public:
  static void Describe(Kind<UI_ResultDirection>&) {}
};

// That of a field.
class UI_ResultDirection_mmo : public HudFade {
 public:
  static void Describe(Kind<UI_ResultDirection_mmo>&) {}
};
