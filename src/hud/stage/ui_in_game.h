#pragma once
#include "hud/stage/hud_root.h"

struct EventParam;

// The HUD of a stage. The runner puts its pieces below "UI"; events fade or hide them together.
class UI_InGame : public HudRoot {
 public:
  static inline Ref<UI_InGame> instance;

  static void Describe(Kind<UI_InGame>&) {}
  void OnCreate() override;
  void OnStart() override { CollectHideObjects(); }

  void FadeForResult(); // and then it is hidden

  bool isAway = false; // faded, with all windows below it

 private:
  void EventPlayAlpha(EventParam& event);
  void EventEnablePlayUI(EventParam& event);
};

// Adopts the bars and numbers of the units as they are made.
class UI_InGameMonsterHP : public Component {
 public:
  static void Describe(Kind<UI_InGameMonsterHP>&) {}
  void OnCreate() override;

 private:
  void EventAttachHP(EventParam& event);
};
