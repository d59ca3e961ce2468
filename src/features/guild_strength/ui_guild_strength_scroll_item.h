#pragma once
#include "engine/widgets/control.h"

class GuildStrengthMercenary;
class Label;
class Sprite;
class UI_ProgressBar;

// A tower, soldier or general in the list of the guild's strength. A touch chooses it, a long one makes it
// what the guild develops.
class UI_GuildStrengthScrollItem : public Control {
 public:
  static void Describe(Kind<UI_GuildStrengthScrollItem>& kind);
  void OnPress(const Touch& touch) override;
  void OnClick() override;

  void SetInfo(const GuildStrengthMercenary& unit, bool isClicked);

 private:
  std::int32_t guid = 0;
  bool locked = false;
  double press_time = 0; // by RealTime()
  Ref<Sprite> icon;
  Ref<Label> level, name, possession;
  Ref<UI_ProgressBar> gauge;
  Ref<SceneObject> lock, selectEffect, check, enableEmploy, growthTarget;
};
