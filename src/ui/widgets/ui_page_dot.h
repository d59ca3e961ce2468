#pragma once
#include "engine/scene/object.h"

// Shows a dot for each page, and a mark in place of the current page's dot.
class UI_PageDot : public Component {
 public:
  static void Describe(Kind<UI_PageDot>& kind);

  void UpdateDotState(int stageNumber);

 private:
  Ref<SceneObject> trs_selectDot;
  std::vector<Ref<SceneObject>> arr_dots;
  int currentStageNumber = 0;
};
