#pragma once
#include <chrono>
#include <map>
#include <queue>
#include "engine/base/date.h"
#include "hud/stage/hud_root.h"

class Label;
class UI_StartMessage;

// Holds all that is shown over a fight; units hang their bars and numbers below it.
class UIManager : public HudRoot {
 public:
  static inline Ref<UIManager> instance;

  static void Describe(Kind<UIManager>& kind);
  void OnCreate() override;
  // That of the fields outlives its scenes, and takes its place back from a stage's.
  void OnEnable() override { instance = *this; }
  void OnStart() override;

  Ref<SceneObject> parent_damage; // of the floating numbers
  std::int64_t beforeHaveGold = 0;

 private:
  Ref<UI_StartMessage> ui_start;
};
