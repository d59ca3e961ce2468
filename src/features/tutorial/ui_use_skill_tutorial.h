#pragma once
#include "engine/scene/kind.h"

class Label;

// Teaches how a skill is held, so that automatic play casts it, and then touched.
class UI_UseSkillTutorial : public Component {
 public:
  enum TutorialStep { STEP_PRESS, STEP_CLICK, STEP_END };

  static void Describe(Kind<UI_UseSkillTutorial>& kind);
  void OnCreate() override;

  void ShowNextStep(); // the one that is set

  TutorialStep tutorialstep = STEP_PRESS;

 private:
  Ref<Label> label_press;
};
