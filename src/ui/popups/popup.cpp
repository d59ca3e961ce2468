#include "ui/popups/popup.h"

#include <cmath>
#include <limits>

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/popups/ui_controll_input_limitation.h"
#include "ui/widgets/ui_utility.h"

void Popup::CloseAfter(int elapsedTimeToClose) {
  timeToClose = elapsedTimeToClose == 0 ? 0 : elapsedTimeToClose + static_cast<int>(Time().time);
  ShowTimeLeft(0);
}

// Shows the popup's own end instead if that comes first.
void Popup::ShowTimeLeft(int seconds) {
  constexpr double never = std::numeric_limits<double>::infinity();
  countsTo = std::min(seconds > 0 ? Time().time + seconds : never, timeToClose != 0 ? timeToClose : never);
  SetShown(timeLeft, countsTo < never);
}

void Popup::OnFrame() {
  if (timeLeft && timeLeft->Object().Shown()) {
    const int seconds = std::max(static_cast<int>(std::ceil(countsTo - Time().time)), 1);
    timeLeft->SetText(Text("IDS_Popup_Closes", std::to_string(seconds)));
  }
  if (timeToClose == 0 || Time().time <= timeToClose) return;
  timeToClose = 0;
  UI_ControllInputLimitation::CatchLateTouch();
  CloseOwn(byCloseEvent);
}
