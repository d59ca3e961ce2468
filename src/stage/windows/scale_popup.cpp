/*
 * Plays one tween forwards to show a popup and backwards to hide it.
 */
#include "stage/windows/scale_popup.h"

#include "engine/animation/tween.h"

void ScalePopup::OnCreate() {
  scaleTween = Object().Get<ScaleTween>();
  scaleTween->SetEnabled(false);
  Object().SetActive(false);
}

void ScalePopup::Grow() {
  Object().SetActive(true);
  // Drops the handler that Shrink has set; otherwise the end of growing would hide the popup.
  scaleTween->finished.Clear();
  scaleTween->PlayForward();
}

void ScalePopup::Shrink() {
  scaleTween->finished.Set([this] { _Deactive(); });
  scaleTween->PlayReverse();
}
