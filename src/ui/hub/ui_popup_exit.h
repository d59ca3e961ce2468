#pragma once
#include "ui/hub/support_manager.h"
#include "ui/popups/popup.h"

class Label;

// Asks whether to leave the game, and tells of a lost connection, an old client or a server under
// maintenance.
class UI_PopupExit : public Popup {
 public:
  static void Describe(Kind<UI_PopupExit>& kind);

  // `ReTray`: it is open already, and only changes its form.
  void Init(EXIT_POPUP_TYPE type, bool ReTray);
  void LeftButtonClick();
  void RightButtonClick() { CloseOwn(byCloseEvent); }
  void CenterButtonClick();
  void CloseEvnet();

  void ExitLeftButton();
  void ExitRightButton() {} // the game goes on
  void ReConnectLeftButton();
  void ReConnectRightButton();
  void ReConnetFailButton() { ReConnectRightButton(); }

  EXIT_POPUP_TYPE currType = EXIT_POPUP_TYPE::NONE;

 private:
  void Fill();
  void Dismiss();

  Ref<Label> TitleLabel, ContentLabel, LeftButtonLable, RightButtonLable, CenterButtonLabel;
};
