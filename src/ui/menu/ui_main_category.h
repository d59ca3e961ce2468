#pragma once
#include "engine/scene/component.h"
#include "ui/menu/event_delegate.h"

// The main menu.
// Not built yet.
class UI_MainCategory : public Component {
 public:
  static inline Ref<UI_MainCategory> instance;

  void Enable_SceneChange() {}
  void CloseEvent() {}
  // Closes, and then opens the window of that action.
  void ClosePanel(eEventDelegate /*action*/) {}
  void ExecuteEvent(eEventDelegate /*action*/) {}
  void Event_SelectSlot(int /*groupID*/, std::string_view /*slotName*/) {}

  bool IsUIMainCategory = false; // it shows
};
