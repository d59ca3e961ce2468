/*
 * Shows the banner of the hero's power in one of two designs and counts up the gain. The open
 * event fills in the chosen design, restarts its tweens and starts the routine Count, which
 * requests closing two seconds after the last number. A new event may arrive while the banner is
 * still counting, so the earlier routine is stopped first.
 */
#include "gear/hero/ui_panel_combat_power_increase.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "player/account/power_popups.h"
#include "ui/sequences/count_up.h"

COMPONENT(UI_PanelCombatPowerIncrease);

void UI_PanelCombatPowerIncrease::Look::Describe(RecordMembers<Look>& members) {
  members.Member("frame", &Look::frame);
  members.Member("power", &Look::power);
  members.Member("increase", &Look::increase);
  members.Member("tweens", &Look::tweens);
}

void UI_PanelCombatPowerIncrease::Describe(Kind<UI_PanelCombatPowerIncrease>& kind) {
  using Self = UI_PanelCombatPowerIncrease;
  kind.Member("look", &Self::looks);
  kind.Widget("Place", &Self::place);
  kind.Widget("Obj_InvenPos", &Self::invenPosObject);
}

void UI_PanelCombatPowerIncrease::RegisterEventObject() {
  Listen(CommonEvent::OpenCombatPowerIncrease, &UI_PanelCombatPowerIncrease::EventOpen);
  Listen(CommonEvent::CloseCombatPowerIncrease, &UI_PanelCombatPowerIncrease::EventClose);
}

void UI_PanelCombatPowerIncrease::EventOpen(const EventParamCombatPowerIncrease& param) {
  Show();
  // The flag serves as index: false picks entry 0 and true entry 1, so the layout must supply both
  // designs.
  const Look& look = looks[param.isLevelup];
  for (const Look& each : looks) each.frame->SetActive(&each == &look);
  looks[0].frame->SetLocalPosition((param.isInven ? invenPosObject : place)->LocalPosition());
  look.power->SetText(std::to_string(param.combat_power));
  look.increase->SetText("");
  for (const auto& tween : look.tweens) tween->Restart();
  // Otherwise the earlier count would go on writing numbers and would close the new banner too
  // soon.
  counting.Stop();
  counting = StartRoutine(Count(look.increase, param.creased_combatpower));
}

// The label is passed by value so that the routine owns its reference across the waits.
Routine UI_PanelCombatPowerIncrease::Count(Ref<Label> label, int increase) {
  constexpr double secondsAfter = 2;
  co_await CountUp(increase, [label](int reached) { label->SetText(std::to_string(reached)); });
  co_await Seconds(secondsAfter);
  CommonMethod::CreateEventCloseIncreasedCombatPower();
}

void UI_PanelCombatPowerIncrease::EventClose() {
  Close();
}
