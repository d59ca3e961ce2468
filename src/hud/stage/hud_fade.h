#pragma once
#include <span>
#include <vector>

#include "engine/scene/object.h"

class InterfacePart;
class TouchArea;

// Fades parts of a HUD out to make room for a result, then hides them. They can't be touched meanwhile.
class HudFade : public Component {
 public:
  void OnFrame() override;

  // Starts the fade from full opacity, even if another one is running.
  void EventStartDirection(std::span<const Ref<SceneObject>> parts);
  // Ends the fade, and restores opacity and touches.
  void Stop();

 private:
  struct Shade {
    Ref<InterfacePart> part;
    float alpha; // opacity before the fade
  };

  std::vector<Ref<SceneObject>> fading;
  std::vector<Shade> shades;
  std::vector<Ref<TouchArea>> resting;
  float remainTime = 0;
};

// Fades the HUD of a stage.
class UI_ResultDirection : public HudFade {
 public:
  static void Describe(Kind<UI_ResultDirection>&) {}
};

// Fades the HUD of a field.
class UI_ResultDirection_mmo : public HudFade {
 public:
  static void Describe(Kind<UI_ResultDirection_mmo>&) {}
};
