#pragma once
#include "engine/scene/component.h"

// Teaches how a skill is held, and then cast.
// Not built yet.
class UI_UseSkillTutorial : public Component {
 public:
  enum Step { STEP_PRESS, STEP_CLICK };

  void ShowNextStep() {}

  Step tutorialstep = STEP_PRESS;
};
