#pragma once
#include "ui/popups/common_popup.h"

class AlphaTween;
class Label;
class PositionTween;
struct EventParamPopupStageStart;

// The banner that opens a stage or a wave: two lines slide in, its action runs, and they fade out.
class UI_Popup_StageStart : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_StageStart>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamPopupStageStart& param);
  void FinishTweenPosition();
  void FinishTweenAlpha();
  void EventClosePopup();

  Ref<Label> topLabel, bottomLabel;
  Ref<PositionTween> topTween, bottomTween;
  Ref<AlphaTween> topAlphaTween, bottomAlphaTween;
  Ref<SceneObject> eff;
  VoidVoidDelegate onCompleteAction;
  int time = 1; // seconds of the slide
};
