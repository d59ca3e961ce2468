/*
 * Runs a popup's countdown: the delay becomes a fixed game time, which the frame handler compares
 * with the clock until it has passed, then closes the popup's own entry.
 */
#include "ui/popups/popup.h"

#include <cmath>

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/popups/ui_controll_input_limitation.h"
#include "ui/widgets/ui_utility.h"

void Popup::CloseAfter(int elapsedTimeToClose) {
  // Whole seconds: 5 at time 10.9 gives 15, so the label starts at ceil(4.1) = 5.
  timeToClose = elapsedTimeToClose == 0 ? 0 : elapsedTimeToClose + static_cast<int>(Time().time);
  SetShown(timeLeft, timeToClose != 0);
}

void Popup::OnFrame() {
  if (timeToClose == 0) return;
  const int seconds = std::max(static_cast<int>(std::ceil(timeToClose - Time().time)), 1);
  if (timeLeft) timeLeft->SetText(Text("IDS_Popup_Closes", std::to_string(seconds)));
  if (Time().time <= timeToClose) return;
  timeToClose = 0;
  UI_ControllInputLimitation::CatchLateTouch();
  CloseOwn(byCloseEvent);
}
