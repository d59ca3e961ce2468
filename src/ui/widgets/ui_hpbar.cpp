/*
 * Passes hit points as a share to the progress bar on its object, which starts hidden.
 */
#include "ui/widgets/ui_hpbar.h"

#include "engine/widgets/progress_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Hpbar);

void UI_Hpbar::OnCreate() {
  hpBar = Object().Get<ProgressBar>();
  Object().SetActive(false);
}

void UI_Hpbar::SetHp(int hp, int hpMax) {
  // This never raises the bar: at 0.4, a share of 0.6 leaves it at 0.4.
  if (hpBar) hpBar->SetValue(std::min(hpBar->Value(), Share(hp, hpMax)));
}

void UI_Hpbar::RecoveryHP(int hp, int hpMax) {
  if (hpBar) hpBar->SetValue(Share(hp, hpMax));
}
