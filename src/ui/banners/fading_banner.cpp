/*
 * Runs a banner through one cycle: Play shows it and fades it in while both lines move, the end of
 * that fade starts the fade out, and the end of that one calls OnFadedOut. One tween serves both
 * fades, so Fade sets it up anew each time.
 */
#include "ui/banners/fading_banner.h"

#include "engine/animation/tween.h"

void FadingBanner::Describe(Kind<FadingBanner>& kind) {
  using Self = FadingBanner;
  kind.Member("Ani_FadeInDelay", &Self::Ani_FadeInDelay);
  kind.Member("Ani_FadeInDuration", &Self::Ani_FadeInDuration);
  kind.Member("Ani_FadeOutDelay", &Self::Ani_FadeOutDelay);
  kind.Member("Ani_FadeOutDuration", &Self::Ani_FadeOutDuration);
  kind.Widget(".", &Self::fade);
  kind.Widget("img_Line0", &Self::tweenPos1);
  kind.Widget("img_Line1", &Self::tweenPos2);
}

void FadingBanner::Play() {
  Show();
  AlphaAnimation();
  tweenPos1->Restart();
  tweenPos2->Restart();
}

void FadingBanner::AlphaAnimation() {
  Fade(Ani_FadeInDelay, Ani_FadeInDuration, 1, &FadingBanner::AlphaAnimationRewind);
}

void FadingBanner::AlphaAnimationRewind() {
  Fade(Ani_FadeOutDelay, Ani_FadeOutDuration, 0, &FadingBanner::OnFadedOut);
}

void FadingBanner::Fade(float delay, float duration, float to, void (FadingBanner::*then)()) {
  fade->delay = delay;
  fade->duration = duration;
  // A fade covers the whole range: one to 1 starts at 0, one to 0 starts at 1.
  fade->from = 1 - to;
  fade->to = to;
  fade->finished.Set(std::bind_front(then, this));
  fade->Restart();
}
