#pragma once
// Popups that show the player a message, or ask for a yes or no.
#include "core/events/event_params.h"
#include "ui/popups/asking_popup.h"

class Label;

// Base class of popups with a text and one or two buttons. The back key cancels.
class PlainPopup : public AskingPopup {
 public:
  static void Describe(Kind<PlainPopup>& kind);

  void OnClickPopupConfirm() { End(onConfirmMethod, true); }
  void OnClickPopupCancel() { End(onCancelMethod); }

 protected:
  template <class Param>
  void EventOpenPopup(const Param& data);

 private:
  template <class Param>
  void Fill(const Param& data);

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

// A title, a text and a button. The back key and the timer cancel it.
class UI_TitlePopup_OneButton : public AskingPopup {
 public:
  static void Describe(Kind<UI_TitlePopup_OneButton>& kind);

  void OnClickPopupConfirm() { CloseOwn(bySubCloseEvent); }
  void OnClickPopupCancel() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamTitlePopupOneBtn& param);
  void Fill(const EventParamTitlePopupOneBtn& param);
  void CloseEventConfirm() { End(data.onConfirmMethod, true); }
  void CloseEventCancel() { End(data.onCancelMethod); }

  Ref<SceneObject> cancelButton;
  Ref<Label> titleLabel, contentLabel, buttonLabel;
  EventParamTitlePopupOneBtn data;
};
