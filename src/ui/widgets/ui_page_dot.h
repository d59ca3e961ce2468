#pragma once
#include "engine/scene/object.h"

// A dot for each page; a mark stands in the place of the current one.
class UI_PageDot : public Component {
 public:
  static void Describe(Kind<UI_PageDot>& kind);

  void UpdateDotState(int stageNumber);

 private:
  Ref<SceneObject> trs_selectDot;
  std::vector<Ref<SceneObject>> arr_dots;
  int currentStageNumber = 0;
};
