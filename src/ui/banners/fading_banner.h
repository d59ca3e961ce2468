#pragma once
#include "ui/banners/banner.h"

class AlphaTween;
class Tween;

// A headline between two lines that slide apart. It fades in, stays for a while, and fades out automatically.
class FadingBanner : public Banner {
 public:
  static void Describe(Kind<FadingBanner>& kind);

 protected:
  // Starts from the beginning, even if the banner is shown already.
  void Play();
  virtual void OnFadedOut() = 0;

  Ref<AlphaTween> fade; // fades the whole banner
  Ref<Tween> tweenPos1, tweenPos2;

 private:
  void AlphaAnimation();
  void AlphaAnimationRewind();
  void Fade(float delay, float duration, float to, void (FadingBanner::*then)());

  float Ani_FadeInDelay = 2, Ani_FadeInDuration = 2, Ani_FadeOutDelay = 2, Ani_FadeOutDuration = 2;
};
