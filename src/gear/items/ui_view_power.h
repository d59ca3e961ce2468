#pragma once
#include "engine/scene/kind.h"

class Label;
class Tween;
class UI_CompareValue;

// Shows beside the hero's power how much it has changed, and fades out.
class UI_ViewPower : public Component {
 public:
  static void Describe(Kind<UI_ViewPower>& kind);
  void OnDisable() override;

  void OpenPopup(float before, float after);

 private:
  Routine Fade();

  Ref<Label> target; // label with the power
  Ref<SceneObject> frameObject;
  Ref<Tween> fade;
  Ref<UI_CompareValue> compareValue;
};
