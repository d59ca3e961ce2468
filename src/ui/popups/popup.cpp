#include "ui/popups/popup.h"

#include "engine/base/game_time.h"
#include "ui/popups/ui_controll_input_limitation.h"

void Popup::CloseAfter(int elapsedTimeToClose) {
  timeToClose = elapsedTimeToClose == 0 ? 0 : elapsedTimeToClose + static_cast<int>(Time().time);
}

void Popup::OnFrame() {
  if (timeToClose == 0 || Time().time <= timeToClose) return;
  timeToClose = 0;
  UI_ControllInputLimitation::CatchLateTouch();
  CloseOwn(byCloseEvent);
}
