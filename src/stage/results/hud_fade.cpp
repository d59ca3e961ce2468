/*
 * Fades a list of HUD parts out over a short time. The OnCreate of each variant collects its
 * widgets, EventStartDirection loads the countdown, and OnFrame turns the time that is left into
 * an opacity until none remains.
 */
#include "stage/results/hud_fade.h"

#include "engine/widgets/joystick.h"
#include "engine/widgets/widget.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ResultDirection);
COMPONENT(UI_ResultDirection_mmo);

void HudFade::Describe(Kind<HudFade>& kind) {
  kind.Member("direction_time", &HudFade::direction_time);
  kind.Operation("EventStartDirection", &HudFade::EventStartDirection);
}

void HudFade::AddPanels(std::initializer_list<std::string_view> paths) {
  for (const std::string_view path : paths) parts.push_back(FindWidget<InterfacePart>(Object(), path));
}

void HudFade::OnFrame() {
  if (remain_time <= 0) return;
  for (const Ref<InterfacePart>& part : parts) {
    // Falls in a straight line: with a direction_time of 0.5 and 0.2 seconds left, the alpha is
    // 0.4. It is set before the time is deducted, so the first frame still has full opacity.
    if (part) part->SetAlpha(remain_time / direction_time);
  }
  remain_time -= Time().delta;
}

void UI_ResultDirection::OnCreate() {
  AddPanels(
      {"UI/UserInfo", "UI/Buttons_TopLeft", "UI/MonsterInfo", "UI/Buttons_BottomRight", "UI/Button_Shinmu"});
  // The stick fades with the plate that it lies on.
  if (const auto joystick = Object().GetBelow<Joystick>(true))
    parts.push_back(joystick->Object().Get<Widget>());
}

void UI_ResultDirection_mmo::OnCreate() {
  AddPanels({"UI/Field/MonsterInfo_MMO", "UI/Common/Bottom_Right/UI_InGameAction",
             "UI/Common/Bottom_Right/UI_InGameShinmu"});
}

void UI_ResultDirection_mmo::EventStartDirection() {
  HudFade::EventStartDirection();
  LogMgr::LogError(LogEnum::Default, "What!!!!! Revert Code");
}
