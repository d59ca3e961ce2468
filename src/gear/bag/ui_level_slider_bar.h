#pragma once
#include "engine/scene/kind.h"

struct CharacterStatus;
class Label;
class ProgressBar;

// Shows a hero's level, and his progress to the next one.
class UI_LevelSliderBar : public Component {
 public:
  static void Describe(Kind<UI_LevelSliderBar>& kind);
  void Activate(const CharacterStatus& status, int maxLevel);

 private:
  Ref<ProgressBar> expBar;
  Ref<Label> currentLevelLabel, maxLevelLabel, currentExpLabel, maxExpLabel;
};
