#pragma once
#include "ui/banners/fading_banner.h"

class Label;

// Announces content that has just been unlocked, and then opens the unlock panel.
class UI_Popup_UnlockPush : public FadingBanner {
 public:
  static void Describe(Kind<UI_Popup_UnlockPush>& kind);
  void OnFrame() override;

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParam& param);
  void EventClosePopup();
  void ShowText();
  void ClosePopup();
  void OnFadedOut() override { ClosePopup(); }

  Ref<Tween> textAlphaTw;
  Ref<Label> infoText;
  Ref<SceneObject> effect;
};
