/*
 * Plays one fixed sequence as soon as the object is created, then reports through `finished` and
 * destroys itself. The waits use real time and take their lengths from the tweens, so each stage
 * follows changes to those.
 */
#include "features/tutorial/ui_tutorial_area_name.h"

#include "engine/animation/tween.h"

COMPONENT(UI_TutorialAreaName);

void UI_TutorialAreaName::Describe(Kind<UI_TutorialAreaName>& kind) {
  using Self = UI_TutorialAreaName;
  kind.Widget("MainDark", &Self::mainDark);
  kind.Widget("Dark_Up", &Self::darkUp);
  kind.Widget("Dark_Down", &Self::darkDown);
  kind.Widget("Panel_AreaName", &Self::areaNamePanel);
  kind.Widget("Panel_AreaName/img_Line0", &Self::line0Tween);
  kind.Widget("Panel_AreaName/img_Line1", &Self::line1Tween);
  kind.Widget("Panel_AreaName/Name", &Self::name);
}

void UI_TutorialAreaName::OnCreate() {
  StartRoutine(Play());
}

Routine UI_TutorialAreaName::Play() {
  constexpr double secondsToRead = 2;
  const auto playBars = [this](bool forward) {
    for (const auto& bar : {darkUp, darkDown}) bar->Play(forward);
  };
  mainDark->SetFactor(1); // begin with a black screen
  playBars(true);
  areaNamePanel->PlayForward();
  co_await RealSeconds(areaNamePanel->duration);
  for (const auto& line : {line0Tween, line1Tween}) line->PlayForward();
  name->PlayForward();
  // The lines are not waited for. With a name tween of 0.5 seconds this waits 2.5.
  co_await RealSeconds(name->duration + secondsToRead);
  areaNamePanel->PlayReverse();
  co_await RealSeconds(areaNamePanel->duration);
  mainDark->PlayReverse();
  playBars(false);
  co_await RealSeconds(mainDark->duration);
  // The handlers belong to this component, so they run before the object is destroyed.
  finished.Run();
  Object().Destroy();
}
