#pragma once
#include "ui/hub/back_entry.h"

template <class T>
class Kind;

// A popup with an entry of its own on the back stack: its buttons and its timer close that entry, whatever
// else has opened over it.
class Popup : public Component {
 public:
  void OnFrame() override;
  void OnDestroy() override { Unstack(); }

 protected:
  // In place of the entry that it had. The back key runs `closeEvent`.
  void Stack(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent = {}) {
    backEntry.Open(state, std::move(closeEvent), std::move(subcloseEvent));
  }
  // Takes the entry off and runs nothing.
  void Unstack() { backEntry.Remove(); }
  // Takes the entry off and runs its callback of that type.
  void CloseOwn(int type) { backEntry.Close(type); }
  // Then it closes as for the back key; after 0 seconds never.
  void CloseAfter(int elapsedTimeToClose);

 private:
  BackEntry backEntry;
  int timeToClose = 0; // on the game's clock
};
