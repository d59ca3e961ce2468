#pragma once
#include <memory>

#include "ui/hub/escape_data.h"

class SupportManager;

// The entry of a window, a popup or a panel on the back stacks. Make it a field of the class. Opening it
// again replaces the entry, so there is never a second one. The window's own close button can do what the
// back key does:
//   backEntry.Open(UI_STATE::STORAGE, {this, &UI_Storage::Close});
//   backEntry.Close();
// Only `Close`, `Remove`, the back key and the destructor remove the entry. Entries on top of it stay.
class BackEntry {
 public:
  BackEntry() = default;
  BackEntry(const BackEntry&) = delete;
  BackEntry& operator=(const BackEntry&) = delete;
  ~BackEntry() { Remove(); }

  // Puts the entry on its stack, in place of the former one. The back key runs `closeEvent`.
  void Open(UI_STATE state, EventDelegate closeEvent, WithoutPlayer withoutPlayer = {});
  void Open(UI_POPUP_STATE state, EventDelegate closeEvent, EventDelegate subcloseEvent = {},
            WithoutPlayer withoutPlayer = {});
  // Removes the entry and runs its callback of that type, once.
  void Close(int type = byCloseEvent);
  // Removes the entry without running a callback.
  void Remove();

 private:
  void Open(EscapeData data, void (SupportManager::*open)(std::shared_ptr<const EscapeData>));

  std::shared_ptr<const EscapeData> entry;
};
