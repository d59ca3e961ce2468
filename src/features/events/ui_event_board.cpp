#include "features/events/ui_event_board.h"

#include "core/common_method.h"

COMPONENT(UI_EventBoard);
COMPONENT(UI_PopupAttendance);

namespace {

void GoOn(EventParam&) {
  CommonMethod::CreateEventImplementNextBeginingNotice();
}

} // namespace

void UI_EventBoard::RegisterEventObject() {
  Listen(CommonEvent::OpenEventBoard, GoOn);
  Listen(CommonEvent::OpenFirstUpdate, &UI_EventBoard::EventBoardOpenFirstUpdate);
  Listen(CommonEvent::CloseFirstUpdate, &UI_EventBoard::EventBoardCloseFirstUpdate);
}

void UI_EventBoard::EventBoardCloseFirstUpdate() {
  if (!std::exchange(firstUpdate, true)) CommonMethod::CreateEventImplementNextBeginingNotice();
}

void UI_PopupAttendance::RegisterEventObject() {
  Listen(CommonEvent::OpenAttendance, GoOn);
}
