#pragma once
#include "engine/scene/kind.h"

class InterfacePart;

// Fades parts of a HUD out, to make room for a result.
class HudFade : public Component {
 public:
  static void Describe(Kind<HudFade>& kind);
  void OnFrame() override;

  // From full opacity, also in the middle of a fade.
  virtual void EventStartDirection() { remain_time = direction_time; }

 protected:
  // Those that the layout lacks are left out.
  void AddPanels(std::initializer_list<std::string_view> paths);

  std::vector<Ref<InterfacePart>> parts;

 private:
  float direction_time = 0.5f, remain_time = 0;
};

// That of a stage, with its joystick.
class UI_ResultDirection : public HudFade {
 public:
  static void Describe(Kind<UI_ResultDirection>& kind) { kind.Extends<HudFade>(); }
  void OnCreate() override;
};

// That of a field.
class UI_ResultDirection_mmo : public HudFade {
 public:
  static void Describe(Kind<UI_ResultDirection_mmo>& kind) { kind.Extends<HudFade>(); }
  void OnCreate() override;
  void EventStartDirection() override;
};
