#pragma once
#include "engine/scene/kind.h"

// Light behind a result. With `isBurst`, a failure flares up first; otherwise it only glows.
class OutcomeGround : public Component {
 public:
  static void Describe(Kind<OutcomeGround>& kind);

  void Show(bool isSuccess, bool isBurst);

 private:
  Ref<SceneObject> successBgEffect, failBgEffect, failSkipBgEffect;
};
