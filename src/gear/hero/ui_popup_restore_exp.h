#pragma once
#include "player/account/lost_exp.h"
#include "ui/popups/popup.h"

class Label;
enum class WealthType : std::int32_t;

// Offers four ways to restore the experience that the hero lost by dying. Closes when the server has
// answered.
class UI_PopupRestoreExp : public Popup {
 public:
  static inline Ref<UI_PopupRestoreExp> instance;

  static void Describe(Kind<UI_PopupRestoreExp>& kind);
  void OnFrame() override;
  void OpenPopup();

  void OnClick_Free();
  void OnClick_Gold();
  void OnClick_Greenruby();
  void OnClick_Item();
  void OnClick_Close() { CloseOwn(byCloseEvent); }

 private:
  void Ask(int type, bool canPay);
  void ClosePopup();

  Ref<Label> descLabel, freeLabel, goldLabel, greenRubyLabel, itemLabel;
};
