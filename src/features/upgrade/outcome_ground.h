#pragma once
#include "engine/scene/kind.h"

// What shines behind a result as long as that is shown. A failure flares up first, and then only glows.
class OutcomeGround : public Component {
 public:
  static void Describe(Kind<OutcomeGround>& kind);

  void Show(bool isSuccess, bool isBurst);

 private:
  Ref<SceneObject> fx_success_bg, fx_fail_bg, fx_fail_skip_bg;
};
