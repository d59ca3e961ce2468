#include "ui/popups/popup.h"

#include "engine/base/game_time.h"
#include "ui/hub/support_manager.h"

void Popup::Stack(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent) {
  Unstack();
  entry = {UI_STATE::NONE, state, closeEvent, subcloseEvent};
  if (SupportManager::instance)
    SupportManager::instance->OpenUIPopup(state, std::move(closeEvent), std::move(subcloseEvent));
}

void Popup::Unstack() {
  entry = {};
  if (SupportManager::instance) SupportManager::instance->RemovePopupOf(*this);
}

void Popup::CloseOwn(int type) {
  const EventDelegate callback = entry.Callback(type);
  Unstack();
  callback.Execute();
}

void Popup::CloseAfter(int elapsedTimeToClose) {
  timeToClose = elapsedTimeToClose == 0 ? 0 : elapsedTimeToClose + static_cast<int>(Time().time);
}

void Popup::OnFrame() {
  if (timeToClose == 0 || Time().time <= timeToClose) return;
  timeToClose = 0;
  CloseOwn(byCloseEvent);
}
