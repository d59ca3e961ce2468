#pragma once
#include "engine/scene/object.h"

class PositionTween;

// Slides in for some seconds when the hero has hunted on past the required count and reached the next bonus
// step.
class UI_QuestAlarm_Over : public Component {
 public:
  static inline Ref<UI_QuestAlarm_Over> instance;

  static void Describe(Kind<UI_QuestAlarm_Over>& kind);
  void OnCreate() override;

  void Visible(bool visible);
  void OnClicked_Close() { Visible(false); }

 private:
  void ShowEffect();
  void ReleaseEffect();

  Ref<PositionTween> positionTween;
  Ref<SceneObject> effect;
};
