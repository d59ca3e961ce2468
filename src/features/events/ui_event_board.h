#pragma once
#include "ui/popups/common_popup.h"

// The events that run just now. It has nothing to show, so the notices of the start go on.
// Not built yet.
class UI_EventBoard : public CommonPopup {
 public:
  static void Describe(Kind<UI_EventBoard>&) {}

 private:
  void RegisterEventObject() override;
  void EventBoardOpenFirstUpdate() { firstUpdate = false; }
  void EventBoardCloseFirstUpdate();

  bool firstUpdate = false; // the server's events have moved the notices on
};

// The rewards for coming each day. It has nothing to show either.
// Not built yet.
class UI_PopupAttendance : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupAttendance>&) {}

 private:
  void RegisterEventObject() override;
};
