/*
 * Declares the boss banner, which is reached through a static reference. Activate and Deactivate
 * switch the whole object, and the slides follow from OnEnable.
 */
#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;
class Tween;

// The banner that slides in when a boss appears.
class UI_Cutscene : public Component {
 public:
  static inline Ref<UI_Cutscene> instance;

  static void Describe(Kind<UI_Cutscene>& kind);
  void OnCreate() override;
  // Hides the banner only after OnCreate has set instance, so it can still be reached while
  // inactive.
  void OnStart() override { Deactivate(); }
  void OnEnable() override;

  void Activate() { Object().SetActive(true); }
  void Deactivate() { Object().SetActive(false); }
  void SetBossName(std::string_view spriteName);
  void SetCaption(std::string_view name);

 private:
  Ref<Tween> backTween, bossTween, nameTween;
  Ref<Sprite> nameSprite;
  Ref<Label> caption;
};
