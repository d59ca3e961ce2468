/*
 * Places a life bar over its target by turning the target's world position into a screen point and
 * that into a position for the HUD's camera. Disabling the bar clears the target, so it must be
 * set again for the next use.
 */
#include "hud/ui_hpbar.h"

#include "combat/cameras/hero_camera.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/progress_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Hpbar);

void UI_Hpbar::Describe(Kind<UI_Hpbar>& kind) {
  kind.Order(HeroCamera::frameOrder + 1); // run after the camera has moved, or the bar lags behind the view
}

void UI_Hpbar::OnLateFrame() {
  const auto world = useThisUpdate && targetPos ? Camera::Main() : nullptr;
  const auto hud = world ? InterfaceCamera::Of(Object()) : nullptr;
  if (hud) Object().SetPosition(hud->FromScreen(world->ToScreen(targetPos->Position())));
}

void UI_Hpbar::OnCreate() {
  hpBar = Object().Get<ProgressBar>();
  // Starts inactive; whoever uses the bar has to activate it.
  Object().SetActive(false);
}

void UI_Hpbar::SetHp(int hp, int hpMax) {
  // Since the value can't rise here, a reused bar needs ResetHP or RecoveryHP first.
  if (hpBar) hpBar->SetValue(std::min(hpBar->Value(), Share(hp, hpMax)));
}

void UI_Hpbar::RecoveryHP(int hp, int hpMax) {
  if (hpBar) hpBar->SetValue(Share(hp, hpMax));
}
