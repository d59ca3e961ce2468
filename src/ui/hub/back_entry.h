#pragma once
#include <memory>

#include "ui/hub/escape_data.h"

// The one entry that a window, a popup or a panel has on the back stacks, as a field of its class. However
// often it is opened it has one, and its own button does what the back key does:
//   backEntry.Open(UI_STATE::STORAGE, {this, &UI_Storage::Close});
//   backEntry.Close();
// Only that, the back key and the window's end take it off; whatever else lies on top stays.
class BackEntry {
 public:
  BackEntry() = default;
  BackEntry(const BackEntry&) = delete;
  BackEntry& operator=(const BackEntry&) = delete;
  ~BackEntry() { Remove(); }

  // In place of the entry that it had. The back key runs `closeEvent`.
  void Open(UI_STATE state, EventDelegate closeEvent);
  void Open(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent = {});
  // Takes the entry off and runs its callback of that type; once.
  void Close(int type = byCloseEvent);
  // Takes the entry off and runs nothing.
  void Remove();

 private:
  std::shared_ptr<const EscapeData> entry;
};
