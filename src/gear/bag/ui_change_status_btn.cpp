/*
 * Turns a touch on a plus or minus button into signed steps for a panel. OnPress makes the first
 * step and starts the hold, OnFrame times the later ones, and both go through the virtual
 * SetChangeCount. The button for skill points overrides only that method and so shares the timing.
 * Until the matching init method has set a panel, steps have no effect.
 */
#include "gear/bag/ui_change_status_btn.h"

#include "engine/widgets/touch_area.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/skills/ui_poup_buy_point.h"

COMPONENT(UI_ChangeStatusBtn);
COMPONENT(UI_ChangeBuyPointBtn);

void UI_ChangeStatusBtn::Describe(Kind<UI_ChangeStatusBtn>& kind) {
  kind.Extends<Control>();
  kind.Member("isBtnPlus", &UI_ChangeStatusBtn::isBtnPlus);
  kind.Member("oneChangeTime", &UI_ChangeStatusBtn::oneChangeTime);
  kind.Member("retainPressTime", &UI_ChangeStatusBtn::retainPressTime);
  kind.Member("AccelCount", &UI_ChangeStatusBtn::AccelCount);
  kind.Member("defaultNum", &UI_ChangeStatusBtn::defaultNum);
}

void UI_ChangeStatusBtn::AddParts() {
  Object().GetOrAdd<TouchArea>();
}

void UI_ChangeStatusBtn::InitBtn(UI_PanelStatusInfo& panel, MainStatusType stat, bool isPlus) {
  mainPanel = panel;
  statusType = stat;
  isBtnPlus = isPlus;
  isPressed = false;
}

// A disabled button still receives touches: it explains the lack of points and starts no hold.
void UI_ChangeStatusBtn::OnPress(const Touch&) {
  if (!Enabled()) {
    if (mainPanel) mainPanel->ExplainNoPoints();
    return;
  }
  isPressed = true;
  curPressTime = 0;
  SetChangeCount(defaultNum);
}

void UI_ChangeStatusBtn::OnEnable() {
  Shade(1);
}

void UI_ChangeStatusBtn::OnDisable() {
  // Ends the hold, so that steps don't resume by themselves when the button is enabled again.
  isPressed = false;
  Shade(off);
}

void UI_ChangeStatusBtn::Shade(float brightness) {
  for (const auto& widget : Object().GetAllBelow<Widget>())
    widget->shade = {brightness, brightness, brightness, 1};
}

void UI_ChangeStatusBtn::OnFrame() {
  if (!isPressed) return;
  const auto delta = static_cast<float>(Time().delta);
  if (curPressTime < retainPressTime) {
    curPressTime += delta;
    return;
  }
  curOneChangeTime += delta;
  if (curOneChangeTime < oneChangeTime) return;
  // The excess is dropped, so a frame makes one step at most. With frames of 0.02 s and an
  // interval of 0.05 s, the third frame reaches 0.06 and steps.
  curOneChangeTime = 0;
  SetChangeCount(AccelCount * defaultNum);
}

void UI_ChangeStatusBtn::SetChangeCount(int count) {
  if (mainPanel) mainPanel->SetAddStatusNum(statusType, Signed(count));
}

void UI_ChangeBuyPointBtn::InitBtn_BuyPoint(UI_PoupBuyPoint& panel, bool isPlus) {
  buyPanel = panel;
  isBtnPlus = isPlus;
}

void UI_ChangeBuyPointBtn::SetChangeCount(int count) {
  if (buyPanel) buyPanel->SetAddNum(Signed(count));
}
