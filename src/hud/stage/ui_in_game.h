#pragma once
#include "hud/stage/hud_root.h"

struct EventParam;

// The HUD of a stage. Its parts are below the object "UI". Events fade or hide them together.
class UI_InGame : public HudRoot {
 public:
  static inline Ref<UI_InGame> instance;

  static void Describe(Kind<UI_InGame>&) {}
  void OnCreate() override;
  void OnStart() override { CollectHideObjects(); }

  void FadeForResult(); // fades the HUD out, then hides it

  bool isAway = false; // the HUD is faded out, with all windows below it

 private:
  void EventPlayAlpha(EventParam& event);
  void EventEnablePlayUI(EventParam& event);
};

// Takes the life bars and damage numbers of units as its children when they are created.
class UI_InGameMonsterHP : public Component {
 public:
  static void Describe(Kind<UI_InGameMonsterHP>&) {}
  void OnCreate() override;

 private:
  void EventAttachHP(EventParam& event);
};
