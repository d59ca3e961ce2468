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

  Ref<AlphaTween> MainDark, Panel_AreaName, Name;
  Ref<PositionTween> Dark_Up, Dark_Down, img_Line0, img_Line1;
};
