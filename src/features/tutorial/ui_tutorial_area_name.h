#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"

class AlphaTween;

// Says where the first battle takes place, before it begins.
class UI_TutorialAreaName : public Component {
 public:
  static void Describe(Kind<UI_TutorialAreaName>& kind);
  void OnCreate() override;

  Handlers<> finished;

 private:
  Routine Play();

  Ref<AlphaTween> MainDark, Panel_AreaName;
};
