/*
 * Writes a hero's level, the highest level and both experience figures into labels, and fills a
 * bar with the share of the experience reached.
 */
#include "gear/bag/ui_level_slider_bar.h"

#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "player/stats/character_status.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_LevelSliderBar);

void UI_LevelSliderBar::Describe(Kind<UI_LevelSliderBar>& kind) {
  kind.Widget("prg_ExpBar", &UI_LevelSliderBar::expBar);
  kind.Widget("lbl_currentLevel", &UI_LevelSliderBar::currentLevelLabel);
  kind.Widget("lbl_maxLevel", &UI_LevelSliderBar::maxLevelLabel);
  kind.Widget("prg_ExpBar/lbl_currentExp", &UI_LevelSliderBar::currentExpLabel);
  kind.Widget("prg_ExpBar/lbl_maxExp", &UI_LevelSliderBar::maxExpLabel);
}

// Reads the status once and keeps no reference to it, so the caller must call this again after the
// level or the experience has changed.
void UI_LevelSliderBar::Activate(const CharacterStatus& status, int maxLevel) {
  currentLevelLabel->SetText(std::to_string(status.Level));
  maxLevelLabel->SetText(std::to_string(maxLevel));
  currentExpLabel->SetText(std::to_string(status.Exp));
  maxExpLabel->SetText(std::to_string(status.NextLevelExp));
  expBar->SetValue(Share(status.Exp, status.NextLevelExp));
}
