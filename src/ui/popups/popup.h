#pragma once
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
class Label;

// A popup with its own entry on the back stack. Its buttons and its timer close that entry, even if something
// else has opened on top.
class Popup : public Component {
 public:
  void OnFrame() override;
  void OnDestroy() override { Unstack(); }

 protected:
  // Puts the popup on the back stack, in place of its former entry. The back key runs `closeEvent`.
  void Stack(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent = {},
             WithoutPlayer withoutPlayer = {}) {
    backEntry.Open(state, std::move(closeEvent), std::move(subcloseEvent), std::move(withoutPlayer));
  }
  // Removes the entry without running a callback.
  void Unstack() { backEntry.Remove(); }
  // Removes the entry and runs its callback of that type.
  void CloseOwn(int type) { backEntry.Close(type); }
  // Closes the popup after that many seconds, as the back key does, and shows the countdown. 0: never.
  void CloseAfter(int elapsedTimeToClose);

  Ref<Label> timeLeft; // null if the popup never closes automatically

 private:
  BackEntry backEntry;
  int timeToClose = 0; // game time at which the popup closes; 0: never
};
