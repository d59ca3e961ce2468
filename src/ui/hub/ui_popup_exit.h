#pragma once
#include "core/helpers/hook.h"
#include "ui/popups/popup.h"

class Label;

enum class EXIT_POPUP_TYPE : std::int32_t {
  EXIT,
  RECONNECT,
  RECONECT_FAIL,
  CHECK_VERSION,
  UNDER_CHECKING_EXIT,
  NONE
};

// Asks whether to leave the game. Also reports a lost connection, an old client or a server under
// maintenance.
class UI_PopupExit : public Popup {
 public:
  static inline Ref<UI_PopupExit> instance; // while it is open

  static void Describe(Kind<UI_PopupExit>& kind);
  // If the popup is open already, it changes to that type. But the message that all attempts to connect have
  // failed stays.
  static inline constinit Hook<void(EXIT_POPUP_TYPE type)> Open;

  // `isOpenAlready`: the popup is open already, and only changes its type.
  void Init(EXIT_POPUP_TYPE type, bool isOpenAlready);
  void LeftButtonClick();
  void RightButtonClick() { CloseOwn(bySubCloseEvent); }
  void CenterButtonClick();
  void CloseEvnet();

  void ExitLeftButton();
  void ExitRightButton() {} // does nothing: the player stays in the game
  void ReConnectLeftButton();
  void ReConnectRightButton();
  void ReConnetFailButton() { ReConnectRightButton(); }

  EXIT_POPUP_TYPE currType = EXIT_POPUP_TYPE::NONE;

 private:
  void Fill();
  void Stack();
  void CloseByBackKey();
  void Dismiss();

  Ref<Label> titleLabel, contentLabel, leftButtonLabel, rightButtonLabel, centerButtonLabel;
};
