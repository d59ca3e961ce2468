#pragma once
#include "engine/scene/kind.h"

class ScaleTween;

// Scales its object up whenever the component is enabled, but only after InitTween has been called.
class UI_DirectTweenScale : public Component {
 public:
  static void Describe(Kind<UI_DirectTweenScale>& kind);
  void OnCreate() override { SetEnabled(false); }
  void OnEnable() override;

  void InitTween();

 private:
  Ref<ScaleTween> tweenScaleSc;
  Vec3 scale_from{0, 0, 0.1f};
  float duration = 0.15f;
};
