#include "ui/widgets/ui_hpbar.h"

#include "engine/widgets/progress_bar.h"

COMPONENT(UI_Hpbar);

namespace {

float Share(int hp, int hpMax) {
  return hpMax > 0 ? static_cast<float>(hp) / static_cast<float>(hpMax) : 0;
}

} // namespace

void UI_Hpbar::OnCreate() {
  hpBar = Object().Get<ProgressBar>();
  Object().SetActive(false);
}

void UI_Hpbar::SetHp(int hp, int hpMax) {
  if (hpBar) hpBar->SetValue(std::min(hpBar->Value(), Share(hp, hpMax)));
}

void UI_Hpbar::RecoveryHP(int hp, int hpMax) {
  if (hpBar) hpBar->SetValue(Share(hp, hpMax));
}
