#include "stage/windows/scale_popup.h"

#include "engine/animation/tween.h"

void ScalePopup::OnCreate() {
  twn_scale = Object().Get<ScaleTween>();
  twn_scale->SetEnabled(false);
  Object().SetActive(false);
}

void ScalePopup::Grow() {
  Object().SetActive(true);
  twn_scale->finished.Clear();
  twn_scale->PlayForward();
}

void ScalePopup::Shrink() {
  twn_scale->finished.Set([this] { _Deactive(); });
  twn_scale->PlayReverse();
}
