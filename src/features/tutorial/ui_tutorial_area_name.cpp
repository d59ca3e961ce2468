#include "features/tutorial/ui_tutorial_area_name.h"

#include "engine/animation/tween.h"

COMPONENT(UI_TutorialAreaName);

void UI_TutorialAreaName::Describe(Kind<UI_TutorialAreaName>& kind) {
  using Self = UI_TutorialAreaName;
  kind.Widget("MainDark", &Self::MainDark);
  kind.Widget("Dark_Up", &Self::Dark_Up);
  kind.Widget("Dark_Down", &Self::Dark_Down);
  kind.Widget("Panel_AreaName", &Self::Panel_AreaName);
  kind.Widget("Panel_AreaName/img_Line0", &Self::img_Line0);
  kind.Widget("Panel_AreaName/img_Line1", &Self::img_Line1);
  kind.Widget("Panel_AreaName/Name", &Self::Name);
}

void UI_TutorialAreaName::OnCreate() {
  StartRoutine(Play());
}

Routine UI_TutorialAreaName::Play() {
  constexpr double secondsToRead = 2;
  const auto playBars = [this](bool forward) {
    for (const auto& bar : {Dark_Up, Dark_Down}) bar->Play(forward);
  };
  MainDark->SetFactor(1); // begin with a black screen
  playBars(true);
  Panel_AreaName->PlayForward();
  co_await RealSeconds(Panel_AreaName->duration);
  for (const auto& line : {img_Line0, img_Line1}) line->PlayForward();
  Name->PlayForward();
  co_await RealSeconds(Name->duration + secondsToRead);
  Panel_AreaName->PlayReverse();
  co_await RealSeconds(Panel_AreaName->duration);
  MainDark->PlayReverse();
  playBars(false);
  co_await RealSeconds(MainDark->duration);
  finished.Run();
  Object().Destroy();
}
