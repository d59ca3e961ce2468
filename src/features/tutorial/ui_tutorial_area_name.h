#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"

class AlphaTween;
class PositionTween;

// Says where the first battle takes place, before it begins: dark bars and two lines slide in, then the name
// appears.
class UI_TutorialAreaName : public Component {
 public:
  static void Describe(Kind<UI_TutorialAreaName>& kind);
  void OnCreate() override;

  Handlers<> finished;

 private:
  Routine Play();

  Ref<AlphaTween> mainDark, areaNamePanel, name;
  Ref<PositionTween> darkUp, darkDown, line0Tween, line1Tween;
};
