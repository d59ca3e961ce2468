#include "gear/bag/ui_level_slider_bar.h"

#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "player/stats/character_status.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_LevelSliderBar);

void UI_LevelSliderBar::Describe(Kind<UI_LevelSliderBar>& kind) {
  kind.Widget("prg_ExpBar", &UI_LevelSliderBar::prg_ExpBar);
  kind.Widget("lbl_currentLevel", &UI_LevelSliderBar::lbl_currentLevel);
  kind.Widget("lbl_maxLevel", &UI_LevelSliderBar::lbl_maxLevel);
  kind.Widget("prg_ExpBar/lbl_currentExp", &UI_LevelSliderBar::lbl_currentExp);
  kind.Widget("prg_ExpBar/lbl_maxExp", &UI_LevelSliderBar::lbl_maxExp);
}

void UI_LevelSliderBar::Activate(const CharacterStatus& status, int maxLevel) {
  lbl_currentLevel->SetText(std::to_string(status.Level));
  lbl_maxLevel->SetText(std::to_string(maxLevel));
  lbl_currentExp->SetText(std::to_string(status.Exp));
  lbl_maxExp->SetText(std::to_string(status.NextLevelExp));
  prg_ExpBar->SetValue(Share(status.Exp, status.NextLevelExp));
}
