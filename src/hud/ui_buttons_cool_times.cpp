/*
 * Draws the cool-times on the pad. OnFrame takes them from the hero's records, and CountDownOnPad
 * counts down one that has no record. Both pass the seconds left to SetCoolTime, which draws the
 * gauge or, at zero, frees the button through FinishCoolTime. Clearing a button changes only its
 * widgets, except for quick slots, whose record can be ended as well.
 */
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buttons.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"

using enum E_BUTTONS;

void UI_Buttons::OnFrame() {
  // Become the current pad again if a newer pad had replaced this one, and no longer exists.
  if (!instance) OnCreate();
  // Comparing with the previous frame's time lets a cool-time that has just ended be drawn once
  // more. With frames at 10.0 and 10.1 and an end at 10.05, SetCoolTime gets about -0.05 and frees
  // the button. Later frames skip it.
  const double now = RealTime(), before = std::exchange(drawnUntil, now);
  for (const auto& [button, coolTime] : ThisHero().Of<CoolTimes>().All()) {
    if (coolTime.end >= before) SetCoolTime(button, static_cast<float>(coolTime.end - now), coolTime.seconds);
  }
}

bool UI_Buttons::CheckCoolTime(E_BUTTONS button) const {
  return ThisHero().Of<CoolTimes>().Cools(button);
}

void UI_Buttons::SetCoolTime(E_BUTTONS button, float coolTime, float maxCool) {
  const Widgets& widgets = WidgetsOf(button);
  if (!widgets.button) return;
  // Also keeps a zero `maxCool` out of the division below.
  if (maxCool == 0 || coolTime <= 0) return FinishCoolTime(button);

  // Other buttons can't be touched during a cool-time. Skills and quick slots can be held, and the hero
  // decides what a tap does.
  widgets.button->SetTouchable(IsSkillButton(button) || IsQuickSlot(button));
  DrawCoolTime(button, true);
  // The gauge shows the share that is left: 3 of 12 seconds fill a quarter.
  SetFill(widgets.spt_coolTime, coolTime / maxCool);
  const bool showsSeconds = button != ATTACK && button != SCAN;
  // Rounds to the nearest second, so 2.6 shows as 3 and 0.4 as 0.
  SetText(widgets.coolTimeLabel, showsSeconds ? std::to_string(std::lround(coolTime)) : "");
}

void UI_Buttons::FinishCoolTime(E_BUTTONS button) {
  // Leaves the records alone, so OnFrame can get here while it walks through them.
  ClearCoolTime(button);
  SetFill(WidgetsOf(button).spt_coolTime, 0);
}

void UI_Buttons::DrawCoolTime(E_BUTTONS button, bool drawn) {
  const Widgets& widgets = WidgetsOf(button);
  SetDrawn(widgets.spt_coolTime, drawn);
  SetDrawn(widgets.coolTimeGround, drawn);
  SetDrawn(widgets.coolTimeLabel, drawn);
  // A button that cools doesn't shrink when pressed.
  if (IsSkillButton(button)) SetButtonScale(button, Vec3(1), !drawn);
}

void UI_Buttons::ClearCoolTime(E_BUTTONS button) {
  // Touches no record. If the hero's cool-time still runs, the next OnFrame draws it again.
  DrawCoolTime(button, false);
  EnableUICoolTimeBtn(button, true);
}

void UI_Buttons::ClearQuickSlotCoolTime(E_BUTTONS button) {
  ClearCoolTime(button);
  ThisHero().Of<CoolTimes>().End(button);
}

void UI_Buttons::ClearAllSkillCoolTime() {
  for (const E_BUTTONS button : {SKILL1, SKILL2, SKILL3, SKILL4, SKILL5, DODGE, CHARGE, TARGET})
    ClearCoolTime(button);
  for (const E_BUTTONS slot : quickSlots) ClearQuickSlotCoolTime(slot);
}

void UI_Buttons::EnableUICoolTimeBtn(E_BUTTONS eButton, bool isEnabled) {
  if (const auto button = WidgetsOf(eButton).button) button->SetTouchable(isEnabled);
}

bool Cools(E_BUTTONS button) {
  return UI_Buttons::instance && UI_Buttons::instance->CheckCoolTime(button);
}

Routine CountDownOnPad(E_BUTTONS button, float seconds) {
  // Subtracting before drawing makes the last pass reach SetCoolTime with nothing left, which
  // frees the button. One second at 0.4 per frame gives 0.6, 0.2 and -0.2. The pad is looked up
  // anew after each wait, since it may be replaced or gone by then.
  for (float left = seconds; left >= 0 && UI_Buttons::instance;) {
    left -= Time().delta;
    UI_Buttons::instance->SetCoolTime(button, left, seconds);
    co_await NextFrame();
  }
}
