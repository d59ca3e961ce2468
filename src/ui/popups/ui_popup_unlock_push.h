/*
 * Declares a popup that fades in and out, with a separate delay and duration for each direction.
 */
#pragma once
#include "ui/popups/common_popup.h"

class AlphaTween;
class Label;
class Tween;

// Announces newly unlocked content, and then hands its text on to the unlock panel.
class UI_Popup_UnlockPush : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_UnlockPush>& kind);

  void ShowText();
  void AlphaAnimaionRewind();
  void ClosePopup();
  Routine EffectOn(float seconds);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParam& param);
  void EventClosePopup();
  // `then` names the method to continue with; it must return nothing and take no arguments, as
  // ShowText and ClosePopup do, so EffectOn doesn't fit.
  void Fade(float delay, float duration, float to, void (UI_Popup_UnlockPush::*then)());

  float Ani_FadeInDelay = 2, Ani_FadeInDuration = 2, Ani_FadeOutDelay = 2, Ani_FadeOutDuration = 2;
  Ref<Label> txt_info;
  Ref<SceneObject> Effect;
  Ref<AlphaTween> twCom, textAlphaTw;
  Ref<Tween> tweenPos_1, tweenPos_2;
};
