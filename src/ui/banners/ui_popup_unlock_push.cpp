/*
 * Shows a short announcement on an event from the bus and, after it has faded out, passes its text
 * on to the unlock panel. The opening event sets a flag in the alarm manager, which also holds
 * back other unlock alarms, and further opening events are ignored while it is set. A closing
 * event only hides the banner, whereas the end of the fade hides it and then opens the panel.
 */
#include "ui/banners/ui_popup_unlock_push.h"

#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "ui/hub/alarm_message_manager.h"

COMPONENT(UI_Popup_UnlockPush);

void UI_Popup_UnlockPush::Describe(Kind<UI_Popup_UnlockPush>& kind) {
  using Self = UI_Popup_UnlockPush;
  kind.Extends<FadingBanner>();
  kind.Widget("img_BG", &Self::textAlphaTw);
  kind.Widget("img_BG/txt_Info", &Self::infoText);
  kind.Widget("FX_UI_UnLockDungeonNotify001", &Self::effect);
  kind.Operation("ShowText", &Self::ShowText);
}

void UI_Popup_UnlockPush::RegisterEventObject() {
  Listen(CommonEvent::OpenPopupUnlockPush, &UI_Popup_UnlockPush::EventOpenPopup);
  Listen(CommonEvent::ClosePopupUnlockPush, &UI_Popup_UnlockPush::EventClosePopup);
  // A flag left set would make EventOpenPopup ignore every later announcement, so registration
  // starts with it cleared.
  AlarmMessageManager::instance().isShowingUnlocked = false;
}

void UI_Popup_UnlockPush::EventOpenPopup(const EventParam& param) {
  // The flag stays set until the unlock panel, which follows this banner, closes.
  if (std::exchange(AlarmMessageManager::instance().isShowingUnlocked, true)) return;
  infoText->SetText(TextOf(param));
  effect->SetActive(true);
  Play();
}

// Hides the banner if a window has opened meanwhile. The unlock panel shows the same text afterwards.
void UI_Popup_UnlockPush::OnFrame() {
  FadingBanner::OnFrame();
  YieldsToWindows();
}

void UI_Popup_UnlockPush::ShowText() {
  textAlphaTw->Restart();
  textAlphaTw->Object().SetActive(true);
}

void UI_Popup_UnlockPush::ClosePopup() {
  EventClosePopup();
  CommonPayload<EventParamUnLock>(CommonEvent::OpenUnLock).unlock = infoText->Text();
}

void UI_Popup_UnlockPush::EventClosePopup() {
  textAlphaTw->Object().SetActive(false);
  effect->SetActive(false);
  Close();
}
