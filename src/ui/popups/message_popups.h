#pragma once
// Popups that show the player a message, or ask for a yes or no.
#include <utility>

#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;

// Base class of popups with a text and one or two buttons. The back key cancels.
class PlainPopup : public CommonPopup {
 public:
  static void Describe(Kind<PlainPopup>& kind);

  void OnClickPopupConfirm() { CloseAndRun(onConfirmMethod); }
  void OnClickPopupCancel() { CloseAndRun(onCancelMethod); }

 protected:
  template <class Param>
  void EventOpenPopup(const Param& data);

 private:
  Ref<Label> contentLabel;
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
};

class UI_Popup_OneButton : public PlainPopup {
 public:
  static void Describe(Kind<UI_Popup_OneButton>& kind);

 private:
  void RegisterEventObject() override;
};

class UI_Popup_TwoButton : public PlainPopup {
 public:
  static void Describe(Kind<UI_Popup_TwoButton>& kind);

 private:
  void RegisterEventObject() override;
};

// A title, a text and a button. The back key and the timer cancel it. A message that can only be confirmed
// isn't replaced by one that can be cancelled.
class UI_TitlePopup_OneButton : public CommonPopup {
 public:
  static void Describe(Kind<UI_TitlePopup_OneButton>& kind);

  void OnClickPopupConfirm() { CloseOwn(bySubCloseEvent); }
  void OnClickPopupCancel() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamTitlePopupOneBtn& param);
  void CloseEventConfirm() { CloseAndRun(std::exchange(data, {}).onConfirmMethod); }
  void CloseEventCancel() { CloseAndRun(std::exchange(data, {}).onCancelMethod); }
  void EventClosePopup();

  Ref<SceneObject> cancelButton;
  Ref<Label> titleLabel, contentLabel, buttonLabel;
  EventParamTitlePopupOneBtn data;
};
