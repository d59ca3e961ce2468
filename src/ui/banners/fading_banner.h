#pragma once
#include "ui/banners/banner.h"

class AlphaTween;
class Tween;

// A headline between two lines that slide apart: it fades in, stays, and fades out by itself.
class FadingBanner : public Banner {
 public:
  static void Describe(Kind<FadingBanner>& kind);

 protected:
  // From the beginning, also while it shows.
  void Play();
  virtual void OnFadedOut() = 0;

  Ref<AlphaTween> fade; // of the whole
  Ref<Tween> tweenPos_1, tweenPos_2;

 private:
  void AlphaAnimation();
  void AlphaAnimationRewind();
  void Fade(float delay, float duration, float to, void (FadingBanner::*then)());

  float Ani_FadeInDelay = 2, Ani_FadeInDuration = 2, Ani_FadeOutDelay = 2, Ani_FadeOutDuration = 2;
};
