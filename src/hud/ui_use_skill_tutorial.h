#pragma once
#include "engine/scene/kind.h"

class Label;

// Teaches the player to hold a skill, so that automatic play uses it, and then to tap the skill. Skips the
// first step if the skill is automatic already.
class UI_UseSkillTutorial : public Component {
 public:
  enum TutorialStep { STEP_PRESS, STEP_CLICK, STEP_END };

  static inline Ref<UI_UseSkillTutorial> instance; // null unless it is running

  static void Describe(Kind<UI_UseSkillTutorial>& kind);
  void OnCreate() override;

  void ShowNextStep(); // shows the step in `tutorialstep`

  TutorialStep tutorialstep = STEP_PRESS;

 private:
  Ref<Label> pressLabel;
};
