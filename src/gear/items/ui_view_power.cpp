/*
 * Shows a change of power beside the label `target` and lets it fade. OpenPopup places the view,
 * fills in both values and starts Fade, which restarts the tween a frame later.
 */
#include "gear/items/ui_view_power.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_compare_value.h"

COMPONENT(UI_ViewPower);

void UI_ViewPower::Describe(Kind<UI_ViewPower>& kind) {
  kind.Member("target", &UI_ViewPower::target);
  kind.Widget("SpriteFrame", &UI_ViewPower::frameObject);
  kind.Member("fade", &UI_ViewPower::fade);
  kind.Widget("SpriteFrame/AddValue_Main", &UI_ViewPower::compareValue);
}

// Hides the label, or it would continue to fade when the window opens again.
void UI_ViewPower::OnDisable() {
  frameObject->SetActive(false);
}

void UI_ViewPower::OpenPopup(float before, float after) {
  constexpr float gap = 12;
  frameObject->SetActive(true);
  compareValue->InitCompareValue(after, before, "value");
  // A target at x 100 that is 80 wide puts this at x 192.
  if (target) Object().SetLocalPosition(target->Object().LocalPosition() + Vec3(target->Width() + gap, 0, 0));
  // Drops a Fade still waiting from an earlier call.
  StopAllRoutines();
  StartRoutine(Fade());
}

Routine UI_ViewPower::Fade() {
  co_await NextFrame();
  fade->Restart();
}
