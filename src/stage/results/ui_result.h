#pragma once
#include "stage/windows/scale_popup.h"

class Button;
class Sprite;

NAMED_ENUM(E_UIResultMessage, std::int32_t, STAGE_CLEAR, STAGE_TOWER_OF_ORDEAL, STAGE_WAY_OF_ASCETICISM,
           STAGE_SEALED_MEMORY, DEFEATED, PVE_WIN, PVE_DRAW, PVE_LOSE)

// Says how a stage has ended, without any numbers. The player may play again, revive his hero, or leave.
class UI_Result : public ScalePopup {
 public:
  static void Describe(Kind<UI_Result>& kind);

  void Activate(E_UIResultMessage messageType);
  void Deactivate() { Shrink(); }

 private:
  void _Deactive() override;
  void OnClickButtonExit();
  void OnClickButtonReplay();
  void OnClickButtonRevival();

  Ref<Sprite> spt_MainBG, spt_MainText, spt_BlueButtonText;
  Ref<Button> btn_BlueButton;
};
