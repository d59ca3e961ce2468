#include "features/tutorial/ui_tutorial_area_name.h"

#include "engine/animation/tween.h"

COMPONENT(UI_TutorialAreaName);

void UI_TutorialAreaName::Describe(Kind<UI_TutorialAreaName>& kind) {
  kind.Widget("MainDark", &UI_TutorialAreaName::MainDark);
  kind.Widget("Panel_AreaName", &UI_TutorialAreaName::Panel_AreaName);
}

void UI_TutorialAreaName::OnCreate() {
  StartRoutine(Play());
}

Routine UI_TutorialAreaName::Play() {
  constexpr double secondsToRead = 2;
  Panel_AreaName->PlayForward();
  co_await RealSeconds(Panel_AreaName->duration + secondsToRead);
  Panel_AreaName->PlayReverse();
  MainDark->PlayReverse();
  co_await RealSeconds(MainDark->duration);
  finished.Run();
  Object().Destroy();
}
