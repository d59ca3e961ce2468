#pragma once
#include "engine/widgets/control.h"

class GuildStrengthMercenary;
class Label;
class Sprite;
class UI_ProgressBar;

// Row for a tower, soldier or general. A tap selects the unit, and a long tap makes it the guild's target.
class UI_GuildStrengthScrollItem : public Control {
 public:
  static void Describe(Kind<UI_GuildStrengthScrollItem>& kind);
  void OnPress(const Touch& touch) override;
  void OnClick() override;

  void SetInfo(const GuildStrengthMercenary& unit, bool isClicked);

 private:
  std::int32_t guid = 0;
  bool locked = false;
  double pressTime = 0; // by RealTime()
  Ref<Sprite> icon;
  Ref<Label> level, name, possession;
  Ref<UI_ProgressBar> gauge;
  Ref<SceneObject> lock, selectEffect, check, enableEmploy, growthTarget;
};
