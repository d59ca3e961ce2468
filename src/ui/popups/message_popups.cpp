/*
 * Drives the message popups: an open event becomes a question, Ask() shows it when its turn comes,
 * and a button ends it with the stored callback. The one- and two-button popups differ only in
 * their events and payload types and share PlainPopup's label and steps. The titled one goes
 * through its entry on the back stack: its buttons call CloseOwn, and the entry holds
 * CloseEventCancel and CloseEventConfirm.
 */
#include "ui/popups/message_popups.h"

#include "core/events/notices.h"
#include "engine/widgets/label.h"
#include "ui/hub/hub_hooks.h"

// PlainPopup isn't listed: it leaves RegisterEventObject() pure, so no object of it can exist by
// itself.
COMPONENT(UI_Popup_OneButton);
COMPONENT(UI_Popup_TwoButton);
COMPONENT(UI_TitlePopup_OneButton);

void PlainPopup::Describe(Kind<PlainPopup>& kind) {
  kind.Widget("Frame/SpriteFrame/LabelContent", &PlainPopup::contentLabel);
  kind.Operation("OnClickPopupConfirm", &PlainPopup::OnClickPopupConfirm);
  kind.Operation("OnClickPopupCancel", &PlainPopup::OnClickPopupCancel);
}

template <class Param>
void PlainPopup::EventOpenPopup(const Param& data) {
  // Captures a copy, because the payload is only valid until the handler returns, while a waiting
  // question may be filled much later.
  Ask(data, [this, data] { Fill(data); });
}

template <class Param>
void PlainPopup::Fill(const Param& data) {
  onConfirmMethod = data.onConfirmMethod;
  onCancelMethod = data.onCancelMethod;
  contentLabel->SetText(TextOf(data));
  // StackQuestion() reads the first question, so Fill() may run only through Ask(), which has put
  // it there. Both plain popups use the two-button state.
  StackQuestion(UI_POPUP_STATE::COMMONE_POPUP_TWO_BUTTON, {this, &PlainPopup::OnClickPopupCancel});
  Show();
}

void UI_Popup_OneButton::Describe(Kind<UI_Popup_OneButton>& kind) {
  kind.Extends<PlainPopup>();
}

void UI_Popup_OneButton::RegisterEventObject() {
  Listen(CommonEvent::OpenPopupOneBtn, &UI_Popup_OneButton::EventOpenPopup<EventParamPopupOneBtn>);
  Listen(CommonEvent::ClosePopupOneBtn, &UI_Popup_OneButton::EventClosePopup);
}

void UI_Popup_TwoButton::Describe(Kind<UI_Popup_TwoButton>& kind) {
  kind.Extends<PlainPopup>();
}

void UI_Popup_TwoButton::RegisterEventObject() {
  Listen(CommonEvent::OpenPopupTwoBtn, &UI_Popup_TwoButton::EventOpenPopup<EventParamPopupTwoBtn>);
  Listen(CommonEvent::ClosePopupTwoBtn, &UI_Popup_TwoButton::EventClosePopup);
}

void UI_TitlePopup_OneButton::Describe(Kind<UI_TitlePopup_OneButton>& kind) {
  kind.Widget("Frame/SpriteFrame/ButtonCancel", &UI_TitlePopup_OneButton::cancelButton);
  kind.Widget("Frame/SpriteFrame/LabelTitle", &UI_TitlePopup_OneButton::titleLabel);
  kind.Widget("Frame/SpriteFrame/LabelContent", &UI_TitlePopup_OneButton::contentLabel);
  kind.Widget("Frame/SpriteFrame/ButtonOK/Label", &UI_TitlePopup_OneButton::buttonLabel);
  kind.Widget("Frame/SpriteFrame/TimeLeft", &UI_TitlePopup_OneButton::timeLeft);
  kind.Operation("OnClickPopupConfirm", &UI_TitlePopup_OneButton::OnClickPopupConfirm);
  kind.Operation("OnClickPopupCancel", &UI_TitlePopup_OneButton::OnClickPopupCancel);
}

void UI_TitlePopup_OneButton::RegisterEventObject() {
  Listen(CommonEvent::OpenTitlePopupOneBtn, &UI_TitlePopup_OneButton::EventOpenPopup);
  Listen(CommonEvent::CloseTitlePopupOneBtn, &UI_TitlePopup_OneButton::EventClosePopup);
}

void UI_TitlePopup_OneButton::EventOpenPopup(const EventParamTitlePopupOneBtn& param) {
  // During a tutorial, the player can only press what the tutorial points at.
  if (IsLessonRunning()) {
    CommonMethod::CreateEventOpenTooltip(TextOf(param));
    // The caller still gets an end, though nothing was asked. As in EndWithoutAnswer(), outcome
    // takes precedence over otherwise.
    if (const auto end = param.outcome ? param.outcome : param.otherwise) end();
    return;
  }
  Ask(param, [this, param] { Fill(param); });
}

void UI_TitlePopup_OneButton::Fill(const EventParamTitlePopupOneBtn& param) {
  // Kept as a member, because the callbacks are read from it when the question ends.
  data = param;
  cancelButton->SetActive(data.visibleCancelButton);
  titleLabel->SetText(data.title);
  contentLabel->SetText(TextOf(data));
  buttonLabel->SetText(TextOr(data.label_button, "IDS_System_Button_Accept"));
  Show();
  CloseAfter(data.elapsedTimeToClose);
  // The first delegate cancels and the second confirms. The back key gets the first one, unless
  // the question's backKey asks for a tap.
  StackQuestion(UI_POPUP_STATE::COMMONE_POPUP_ONE_BUTTON, {this, &UI_TitlePopup_OneButton::CloseEventCancel},
                {this, &UI_TitlePopup_OneButton::CloseEventConfirm});
}
